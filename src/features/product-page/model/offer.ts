import { isBopisCartItem } from '@/commerce/entries';
import { type Fulfilment, RADIO_KEY } from '@/commerce/variantStock';
import { pc9Limit } from '@/core/featureFlags';
import { type TextKey, type Texts, trKeys } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import type { VariantOption } from '@/records/product';
import type { StoreInventory } from '@/records/store';
import { isOnBackOrder, type PageProduct } from './product';

/** Whether the order limit applies to all sizes of a colour together, or to each size. */
export type LimitPer = 'colour' | 'size';

/** Everything that decides whether the product can be added to the bag, and what the main button does. */
export type Offer = {
  product: PageProduct;
  variant?: VariantOption;
  quantity: number;
  fulfilment: Fulfilment;
  /** Units that can be shipped. Absent without a selected size, and while the stock is loading. */
  shipStock?: number;
  /** Units in the chosen store. Absent until the stock of the store is known. */
  storeStock?: number;
  hasStore: boolean;
  limitPer: LimitPer;
  /** How many more units of this colour the bag can take. Infinite if each size has its own limit. */
  allowance: number;
  /** The member has requested a notification for when the size is back in stock. */
  isNotified: boolean;
  preOrderEnabled: boolean;
  backOrderEnabled: boolean;
};

export type BagEntry = Pick<CartEntry, 'quantity' | 'deliveryMode' | 'deliveryPointOfService'> & {
  product: Partial<Pick<CartEntry['product'], 'code' | 'baseProduct'>>;
};

const { Bag, Error: errors, ProductDisplay, SelectStore, ShippingOptions } = trKeys;

/** The order limit for a single size. */
const getSizeLimit = ({ maxOrderQuantity }: PageProduct) => maxOrderQuantity || 1;

const countUnits = (entries: BagEntry[]) => entries.reduce((sum, { quantity }) => sum + (quantity || 0), 0);

/** The order limit for all sizes of a colour together. */
const getColourLimit = ({ maxOrderQuantity }: PageProduct) => maxOrderQuantity || pc9Limit;

export const getAllowance = (product: PageProduct, entries: BagEntry[] = [], limitPer: LimitPer = 'colour') =>
  limitPer === 'size'
    ? Number.POSITIVE_INFINITY
    : getColourLimit(product) - countUnits(entries.filter((entry) => entry.product.baseProduct === product.code));

/**
 * Limits the quantity to what can still be ordered. The result is at least 1, because the page shows a quantity even if
 * the bag is full. `shipStock` lowers a quantity that was selected for another size, so that the new size does not
 * appear as out of stock.
 */
export const clampQuantity = (
  quantity: number,
  allowance: number,
  product: PageProduct,
  shipStock = Number.POSITIVE_INFINITY,
) => Math.max(1, Math.min(quantity, allowance, getSizeLimit(product), shipStock));

export function getStoreStock(variant?: VariantOption, inventory?: Partial<StoreInventory>): number | undefined {
  if (!inventory?.storeStockData) return undefined;
  const variantStock = inventory.storeStockData.find(({ stockData }) => stockData.stockData.itemId === variant?.code);
  return variantStock?.stockData.stockData.quantity ?? 0;
}

export const getStockForFulfilment = ({ fulfilment, shipStock, storeStock }: Offer) =>
  fulfilment === RADIO_KEY.BOPIS ? storeStock : shipStock;

const exceedsStock = (quantity: number, stock: number | undefined) => stock !== undefined && quantity > stock;

const exceedsLimits = (offer: Offer, stock: number | undefined) =>
  offer.quantity > getSizeLimit(offer.product) || exceedsStock(offer.quantity, stock);

export const isQuantityDisabled = (offer: Offer) =>
  offer.allowance <= 0 || (offer.variant !== undefined && getStockForFulfilment(offer) === 0);

/** The highest quantity that the shopper can choose. */
export const getMaxQuantity = (offer: Offer) =>
  Math.max(
    1,
    Math.min(offer.allowance, getSizeLimit(offer.product), getStockForFulfilment(offer) ?? Number.POSITIVE_INFINITY),
  );

type CallToAction = {
  action: 'notify' | 'selectStore' | 'add';
  title: TextKey;
  disabled: boolean;
  /** The member already waits for a notification, so pressing the button does nothing. */
  isDone?: boolean;
};

/** What the main button says and does. */
export function getCallToAction(offer: Offer): CallToAction {
  const { product, variant, fulfilment, shipStock, allowance } = offer;
  if (variant && fulfilment === RADIO_KEY.SHIP && shipStock !== undefined && exceedsLimits(offer, shipStock))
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
      exceedsLimits(offer, getStockForFulfilment(offer)),
  };
}

export const getUnavailableText = ({ isNotified }: Offer) =>
  isNotified ? ProductDisplay.UNAVAILABLE_ERROR_NOTIFY : ProductDisplay.UNAVAILABLE_ERROR;

/** The message if the bag cannot take more units of this colour. */
export const getLimitText = ({ allowance, product }: Offer, texts: Texts) =>
  allowance > 0
    ? undefined
    : texts.string(allowance === 0 ? Bag.REACHED_MAX_QUANTITY : Bag.EXCEEDED_MAX_QUANTITY, {
        pc9Limit: getColourLimit(product),
      });

/**
 * Why the button is disabled. Without a selected size it returns nothing, because the size buttons already ask for one.
 */
export function getDisabledReason(offer: Offer, texts: Texts): string | undefined {
  if (!offer.variant) return undefined;
  const stock = getStockForFulfilment(offer);
  if (stock === 0 && offer.fulfilment === RADIO_KEY.BOPIS) return texts.string(ShippingOptions.OUT_OF_STOCK_IN_STORE);
  if (stock === 0) return texts.string(getUnavailableText(offer));
  const isFull = offer.allowance <= 0 || exceedsLimits(offer, stock);
  return texts.string(isFull ? ProductDisplay.MAX_ORDER_QUANTITY_ERROR : errors.AN_ERROR_OCCURRED);
}

/** How many more units of the selected size the bag can take. */
export function getRoomInBag(offer: Offer, entries: BagEntry[]): number {
  const isForPickup = offer.fulfilment === RADIO_KEY.BOPIS;
  const same = entries.filter(
    (entry) => entry.product.code === offer.variant?.code && isBopisCartItem(entry) === isForPickup,
  );
  const limit = Math.min(getStockForFulfilment(offer) ?? Number.POSITIVE_INFINITY, getSizeLimit(offer.product));
  return Math.max(0, Math.min(limit - countUnits(same), getAllowance(offer.product, entries, offer.limitPer)));
}
