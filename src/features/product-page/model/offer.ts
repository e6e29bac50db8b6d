import { isBopisCartItem } from '@/commerce/entries';
import { type Fulfilment, RADIO_KEY } from '@/commerce/variantStock';
import { pc9Limit } from '@/core/featureFlags';
import { type TextKey, type Texts, trKeys } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import type { VariantOption } from '@/records/product';
import type { StoreInventory } from '@/records/store';
import { isOnBackOrder, type PageProduct } from './product';

/** What the most that an order takes is counted for: all sizes of a colour together, or each of them. */
export type LimitPer = 'colour' | 'size';

/** All that decides whether the product goes into the bag, and what the main button is for. */
export type Offer = {
  product: PageProduct;
  variant?: VariantOption;
  quantity: number;
  fulfilment: Fulfilment;
  /** Units that can be sent; absent while the inventory service has not answered. */
  shipStock?: number;
  /** Units in the chosen store; absent until it has told. */
  storeStock?: number;
  hasStore: boolean;
  limitPer: LimitPer;
  /** How many more of this colour the bag may take. */
  allowance: number;
  /** The member has asked to hear when the size is back. */
  isNotified: boolean;
  preOrderEnabled: boolean;
  backOrderEnabled: boolean;
};

export type BagEntry = Pick<CartEntry, 'quantity' | 'deliveryMode' | 'deliveryPointOfService'> & {
  product: Partial<Pick<CartEntry['product'], 'code' | 'baseProduct'>>;
};

const { Bag, Error: errors, ProductDisplay, SelectStore, ShippingOptions } = trKeys;

/** Of one size at a time. */
const orderLimit = ({ maxOrderQuantity }: PageProduct) => maxOrderQuantity || 1;

const unitsOf = (entries: BagEntry[]) => entries.reduce((sum, { quantity }) => sum + (quantity || 0), 0);

/** All sizes of a colour share one limit. */
const styleLimit = ({ maxOrderQuantity }: PageProduct) => maxOrderQuantity || pc9Limit;

export const allowanceFor = (product: PageProduct, entries: BagEntry[] = [], limitPer: LimitPer = 'colour') =>
  limitPer === 'size'
    ? Number.POSITIVE_INFINITY
    : styleLimit(product) - unitsOf(entries.filter((entry) => entry.product.baseProduct === product.code));

/**
 * What is left to choose from. Nothing is chosen for a shopper whose bag is full, but the page still shows a number. Who
 * wanted more of another size is sold the last ones of this one, and not told that there are none.
 */
export const clampQuantity = (
  quantity: number,
  allowance: number,
  product: PageProduct,
  shipStock = Number.POSITIVE_INFINITY,
) => Math.max(1, Math.min(quantity, allowance, orderLimit(product), shipStock));

export function storeStockOf(variant?: VariantOption, inventory?: Partial<StoreInventory>): number | undefined {
  if (!inventory?.storeStockData) return undefined;
  const found = inventory.storeStockData.find(({ stockData }) => stockData.stockData.itemId === variant?.code);
  return found?.stockData.stockData.quantity ?? 0;
}

export const chosenStock = ({ fulfilment, shipStock, storeStock }: Offer) =>
  fulfilment === RADIO_KEY.BOPIS ? storeStock : shipStock;

const isMoreThan = (quantity: number, stock: number | undefined) => stock !== undefined && quantity > stock;

const isTooMuch = (offer: Offer, stock: number | undefined) =>
  offer.quantity > orderLimit(offer.product) || isMoreThan(offer.quantity, stock);

export const isQuantityDisabled = (offer: Offer) =>
  offer.allowance <= 0 || (offer.variant !== undefined && chosenStock(offer) === 0);

/** The most that the quantity control offers. */
export const mostToChoose = (offer: Offer) =>
  Math.max(1, Math.min(offer.allowance, orderLimit(offer.product), chosenStock(offer) ?? Number.POSITIVE_INFINITY));

type CallToAction = {
  action: 'notify' | 'selectStore' | 'add';
  title: TextKey;
  disabled: boolean;
  /** The member will hear of it: there is nothing left to do. */
  isDone?: boolean;
};

/** What the main button is for. */
export function callToAction(offer: Offer): CallToAction {
  const { product, variant, fulfilment, shipStock, allowance } = offer;
  if (variant && fulfilment === RADIO_KEY.SHIP && shipStock !== undefined && isTooMuch(offer, shipStock))
    return offer.isNotified
      ? { action: 'notify', title: ProductDisplay.WE_WILL_NOTIFY, disabled: false, isDone: true }
      : { action: 'notify', title: ProductDisplay.NOTIFY_IN_STOCK, disabled: false };
  if (fulfilment === RADIO_KEY.BOPIS && !offer.hasStore)
    return { action: 'selectStore', title: SelectStore.SELECT_YOUR_STORE, disabled: !variant };
  return {
    action: 'add',
    title: product.preOrder ? ProductDisplay.PRE_ORDER_LABEL : ProductDisplay.ADD_TO_BAG,
    disabled:
      !variant ||
      allowance <= 0 ||
      (Boolean(product.preOrder) && !offer.preOrderEnabled) ||
      (fulfilment === RADIO_KEY.SHIP && isOnBackOrder(product, variant) && !offer.backOrderEnabled) ||
      isTooMuch(offer, chosenStock(offer)),
  };
}

export const unavailableText = ({ isNotified }: Offer) =>
  isNotified ? ProductDisplay.UNAVAILABLE_ERROR_NOTIFY : ProductDisplay.UNAVAILABLE_ERROR;

/** What a bag says that takes no more of this colour. */
export const limitText = ({ allowance, product }: Offer, texts: Texts) =>
  allowance > 0
    ? undefined
    : texts.string(allowance === 0 ? Bag.REACHED_MAX_QUANTITY : Bag.EXCEEDED_MAX_QUANTITY, {
        pc9Limit: styleLimit(product),
      });

/** Why the disabled button does nothing. Without a size the selectors say it themselves. */
export function whyDisabled(offer: Offer, texts: Texts): string | undefined {
  if (!offer.variant) return undefined;
  const stock = chosenStock(offer);
  if (stock === 0 && offer.fulfilment === RADIO_KEY.BOPIS) return texts.string(ShippingOptions.OUT_OF_STOCK_IN_STORE);
  if (stock === 0) return texts.string(unavailableText(offer));
  const isFull = offer.allowance <= 0 || isTooMuch(offer, stock);
  return texts.string(isFull ? ProductDisplay.MAX_ORDER_QUANTITY_ERROR : errors.AN_ERROR_OCCURRED);
}

/** How many units of the size may still be added, next to those that are in the bag already. */
export function roomInBag(offer: Offer, entries: BagEntry[]): number {
  const isForPickup = offer.fulfilment === RADIO_KEY.BOPIS;
  const same = entries.filter(
    (entry) => entry.product.code === offer.variant?.code && isBopisCartItem(entry) === isForPickup,
  );
  const limit = Math.min(chosenStock(offer) ?? Number.POSITIVE_INFINITY, orderLimit(offer.product));
  return Math.max(0, Math.min(limit - unitsOf(same), allowanceFor(offer.product, entries, offer.limitPer)));
}
