import { useState } from 'react';
import type { Inventory } from '@/commerce/inventory';
import { RADIO_KEY, unitsToShip } from '@/commerce/variantStock';
import { backOrderEnabled, preOrderEnabled } from '@/core/featureFlags';
import type { VariantOption } from '@/records/product';
import type { StoreInventory } from '@/records/store';
import { useAppSelector } from '@/store';
import { type Choice, chosenSize, type Wishes } from '../model/chosenSize';
import { allowanceFor, clampQuantity, type Offer, storeStockOf } from '../model/offer';
import type { PageProduct } from '../model/product';
import type { Rules } from '../rules';

type Situation = Partial<Pick<Offer, 'fulfilment' | 'hasStore' | 'quantity'>> &
  Pick<Rules, 'keepsSize' | 'limitPer'> & {
    wishes: Wishes;
    /** Absent if the stock comes with the product. */
    inventory?: Inventory;
    storeInventory?: StoreInventory;
    /** The stock is still loading. */
    isPending?: boolean;
  };

/** The selected size, with its stock and its limits. */
export function useOffer(product: PageProduct, situation: Situation) {
  const { keepsSize, limitPer, wishes, inventory, storeInventory, isPending = false } = situation;
  const [choice, setChoice] = useState<Choice>();
  const entries = useAppSelector(({ cart }) => cart.data.entries);
  const variant = chosenSize(product, choice, { ...wishes, keepsSize });
  const allowance = allowanceFor(product, entries, limitPer);
  const fulfilment = situation.fulfilment ?? RADIO_KEY.SHIP;
  const { giftCardType } = product;
  const shipStock = variant && !isPending ? unitsToShip({ ...variant, giftCardType }, inventory) : undefined;
  // For a pickup the quantity stays as it is: the page shows that the store has fewer units.
  const most = fulfilment === RADIO_KEY.SHIP ? shipStock : undefined;
  const offer: Offer = {
    product,
    variant,
    quantity: clampQuantity(situation.quantity ?? 1, allowance, product, most),
    fulfilment,
    shipStock,
    storeStock: storeStockOf(variant, storeInventory),
    hasStore: situation.hasStore ?? false,
    limitPer,
    allowance,
    isNotified: false,
    preOrderEnabled: useAppSelector(preOrderEnabled),
    backOrderEnabled: useAppSelector(backOrderEnabled),
  };
  return { offer, choose: (size?: VariantOption) => setChoice({ colour: product.code, size }) };
}
