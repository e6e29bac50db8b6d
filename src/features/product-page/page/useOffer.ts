import { useState } from 'react';
import type { Inventory } from '@/commerce/inventory';
import { getShippableUnits, RADIO_KEY } from '@/commerce/variantStock';
import { backOrderEnabled, preOrderEnabled } from '@/core/featureFlags';
import type { VariantOption } from '@/records/product';
import type { StoreInventory } from '@/records/store';
import { useAppSelector } from '@/store';
import { clampQuantity, getAllowance, getStoreStock, type Offer } from '../model/offer';
import type { PageProduct } from '../model/product';
import { getSelectedSize, type InitialSizeHints, type SizeChoice } from '../model/selectedSize';
import type { EditionRules } from '../rules';

type OfferOptions = Partial<Pick<Offer, 'fulfilment' | 'hasStore' | 'quantity'>> &
  Pick<EditionRules, 'keepsSize' | 'limitPer'> & {
    sizeHints: InitialSizeHints;
    /** The stock from the inventory service. Absent if the product itself contains the stock. */
    inventory?: Inventory;
    storeInventory?: StoreInventory;
    /** The stock is still loading. */
    isPending?: boolean;
  };

/** The selected size, its stock and its order limits. */
export function useOffer(product: PageProduct, options: OfferOptions) {
  const { keepsSize, limitPer, sizeHints, inventory, storeInventory, isPending = false } = options;
  const [choice, setChoice] = useState<SizeChoice>();
  const entries = useAppSelector(({ cart }) => cart.data.entries);
  const variant = getSelectedSize(product, choice, { ...sizeHints, keepsSize });
  const allowance = getAllowance(product, entries, limitPer);
  const fulfilment = options.fulfilment ?? RADIO_KEY.SHIP;
  const { giftCardType } = product;
  const shipStock = variant && !isPending ? getShippableUnits({ ...variant, giftCardType }, inventory) : undefined;
  // The stock limits the quantity only for shipping. For pickup, the page shows a message instead if the store has too
  // few units.
  const most = fulfilment === RADIO_KEY.SHIP ? shipStock : undefined;
  const offer: Offer = {
    product,
    variant,
    quantity: clampQuantity(options.quantity ?? 1, allowance, product, most),
    fulfilment,
    shipStock,
    storeStock: getStoreStock(variant, storeInventory),
    hasStore: options.hasStore ?? false,
    limitPer,
    allowance,
    isNotified: false,
    preOrderEnabled: useAppSelector(preOrderEnabled),
    backOrderEnabled: useAppSelector(backOrderEnabled),
  };
  return { offer, choose: (size?: VariantOption) => setChoice({ colour: product.code, size }) };
}
