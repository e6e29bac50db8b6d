import mapKeys from 'lodash/mapKeys';
import pick from 'lodash/pick';
import { isRecord } from '@/core/isRecord';
import type { CartEntry } from '@/records/cart';

// The analytics reports depend on the property names in this file, including the misspelt ones.

export const notEmpty = <T>(value: T | null | undefined): value is T => value !== null && value !== undefined;

/** Joins nested names: `price.value` becomes `price_value`. Lists stay lists. */
export function flattenObject(record: object): Record<string, unknown> {
  const flat = Object.entries(record).flatMap(([name, value]): [string, unknown][] => {
    if (value === null) return [];
    if (Array.isArray(value)) return [[name, value.map((item) => (isRecord(item) ? flattenObject(item) : item))]];
    if (!isRecord(value)) return [[name, value]];
    return Object.entries(flattenObject(value)).map(([inner, deep]) => [`${name}_${inner}`, deep]);
  });
  return Object.fromEntries(flat);
}

const priceFields = [
  ...['code', 'currencyIso', 'formattedValue', 'hardPrice', 'hardPriceFormattedValue', 'maxQuantity', 'minQuantity'],
  ...['priceType', 'regularPrice', 'regularPriceFormattedValue', 'softPrice', 'softPriceFormattedValue'],
  ...['validityPeriod', 'value'],
];
const getPriceProperties = (...names: string[]) =>
  names.flatMap((name) => priceFields.map((field) => `${name}_${field}`));

/** The product properties that events contain. */
const productProperties = [
  ...['baseProduct', 'category', 'code', 'colorName', 'department', 'deliveryMode', 'freeGift', 'list_price', 'name'],
  ...['maxOrderQuantity', 'minOrderQuantity', 'pdpGroupId', 'product_id', 'purchasable', 'quantity', 'returnable'],
  ...['sizeGuide', 'sku', 'soldIndividually', 'price', ...getPriceProperties('price')],
  ...['stock_stockLevel', 'stock_stockLevelStatus_code', 'stock_stockLevelStatus_type', 'stock_stockThreshold'],
];

/** The bag properties that events contain. */
const cartProperties = [
  ...['HPPCode', 'ajsAnonymousId', 'allocatedOrderNumber', 'code', 'vellsId', 'loyaltyInfoData', 'marketingChannel'],
  ...['s2dUserOrder', 'totalUnitCount', 'deliveryMode_cncNertworkCode', 'deliveryMode_code', 'deliveryMode_name'],
  ...['deliveryMode_cutoffDeliveryTimeZone', 'deliveryMode_description', 'deliveryMode_eddCutoffTimeEnabled'],
  ...['deliveryMode_estimatedDeliveryDate', 'deliveryMode_omsShipCode', 'deliveryMode_placeBeforeMessage'],
  ...['deliveryMode_supportsEdd'],
  ...getPriceProperties('deliveryMode_deliveryCost', 'subTotal', 'subTotalWithDiscounts', 'totalDiscounts', 'totalTax'),
];

type BagOrOrderProduct = Partial<CartEntry['product']> & {
  categories?: { code: string }[];
  colorGroup?: string;
  minOrderQuantity?: number;
};
/** An entry of a bag or of an order. */
export type BagOrOrderEntry = Partial<Pick<CartEntry, 'deliveryMode' | 'quantity' | 'freeGift'>> & {
  product?: BagOrOrderProduct;
};

export function flattenProduct({ product, deliveryMode, quantity, freeGift }: BagOrOrderEntry) {
  if (!product) return undefined;
  const { categories, price, stock } = product;
  const properties = {
    ...flattenObject(product),
    category: categories?.[0]?.code,
    deliveryMode: deliveryMode?.code,
    list_price: price?.regularPrice,
    pdpGroupId: product.colorGroup,
    price: price?.value,
    price_maxQuantity: product.maxOrderQuantity,
    price_minQuantity: product.minOrderQuantity,
    product_id: product.baseProduct,
    sku: product.code,
    quantity,
    stock_stockLevelStatus_type: stock?.stockLevelStatus,
    freeGift,
  };
  return pick(properties, productProperties);
}

export const toEventProducts = (entries: BagOrOrderEntry[]) => entries.map(flattenProduct).filter(notEmpty);

type CartForEvents = { guid?: string; cncVendor?: { cncVendorCode?: string } };

export function flattenCart(cart: CartForEvents) {
  const { guid, ...flat } = flattenObject(cart);
  const properties = { ...flat, vellsId: guid, deliveryMode_cncNertworkCode: cart.cncVendor?.cncVendorCode };
  return mapKeys(pick(properties, cartProperties), (_value, name) => `cartData_${name}`);
}

const personalFields =
  /^(user|userId|uid|pickupInfo|(first|last|full)_?name|\w*(address|addresses|extraInfo|paymentInfos?|(card|cc|venmo)Info|e?mail(ID)?|phone(Number)?))$/i;

/** Removes personal, address and payment data from records that are sent with events. */
export function withoutPersonalData<T>(value: T): T {
  if (Array.isArray(value)) return value.map(withoutPersonalData) as T;
  if (!isRecord(value)) return value;
  const rest = Object.entries(value).filter(([name, item]) => !personalFields.test(name) && typeof item !== 'function');
  return Object.fromEntries(rest.map(([name, item]) => [name, withoutPersonalData(item)])) as T;
}
