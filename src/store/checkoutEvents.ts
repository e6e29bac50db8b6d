import pick from 'lodash/pick';
import { getGlobalProperties, trackWithEvent } from '@/core/analytics';
import { isRecord } from '@/core/storage';
import type { CartEntry } from '@/records/cart';

/** Nested names are joined: `price.value` becomes `price_value`. Lists stay lists. */
export function flattenObject(record: object): Record<string, unknown> {
  const flat = Object.entries(record).flatMap(([name, value]): [string, unknown][] => {
    if (value === null) return [];
    if (Array.isArray(value)) return [[name, value.map((item) => (isRecord(item) ? flattenObject(item) : item))]];
    if (!isRecord(value)) return [[name, value]];
    return Object.entries(flattenObject(value)).map(([inner, deep]) => [`${name}_${inner}`, deep]);
  });
  return Object.fromEntries(flat);
}

/** All that events tell of a product. */
const productProperties = [
  ...['baseProduct', 'category', 'code', 'colorName', 'department', 'deliveryMode', 'freeGift', 'list_price', 'name'],
  ...['maxOrderQuantity', 'minOrderQuantity', 'pdpGroupId', 'product_id', 'purchasable', 'quantity', 'returnable'],
  ...['sizeGuide', 'sku', 'soldIndividually', 'price', 'price_code', 'price_currencyIso', 'price_formattedValue'],
  ...['price_hardPrice', 'price_hardPriceFormattedValue', 'price_maxQuantity', 'price_minQuantity', 'price_priceType'],
  ...['price_regularPrice', 'price_regularPriceFormattedValue', 'price_softPrice', 'price_softPriceFormattedValue'],
  ...['price_validityPeriod', 'price_value', 'stock_stockLevel', 'stock_stockLevelStatus_code'],
  ...['stock_stockLevelStatus_type', 'stock_stockThreshold'],
];

type Sold = Partial<CartEntry['product']> & {
  categories?: { code: string }[];
  colorGroup?: string;
  minOrderQuantity?: number;
};
type Entry = Partial<Pick<CartEntry, 'deliveryMode' | 'quantity' | 'freeGift'>> & { product?: Sold };

export function flattenProduct({ product, deliveryMode, quantity, freeGift }: Entry) {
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

const productsOf = (entries: Entry[]) => entries.flatMap((entry) => flattenProduct(entry) ?? []);

/** What kept an order from being placed. */
export function trackCheckoutError(entries: Entry[], event: string) {
  trackWithEvent(event, { ...getGlobalProperties(), products: productsOf(entries) }).catch(() => {});
}
