import type { Properties } from '@/platform/analytics';
import type { Product } from '@/records/product';
import { defaultToEmptyString } from './text';

/**
 * The product properties in the events of the product page and of promotion codes. Missing values are empty strings.
 */
export function getPDPAnalyticsProps(product?: Partial<Product>): Properties {
  if (!product) return {};
  const { price } = product;
  const values = {
    category: product.vkcoBreadcrumbs?.[0]?.categoryCode,
    code: product.code,
    product_id: product.code,
    department: product.merchantBadge,
    itemType: product.itemType,
    list_price: price?.regularPrice,
    price_regularPrice: price?.regularPrice,
    maxOrderQuantity: product.maxOrderQuantity,
    price_maxQuantity: product.maxOrderQuantity,
    price_minQuantity: product.minOrderQuantity,
    name: product.name,
    pdpGroupId: product.baseProduct,
    price: price?.value,
    price_hardPrice: price?.value,
    price_softPrice: price?.value,
    price_value: price?.value,
    price_code: price?.currencyIso,
    price_currencylso: price?.currencyIso,
    price_priceType: price?.currencyIso,
    price_formattedValue: price?.formattedValue,
    price_hardPriceFormattedValue: price?.formattedValue,
    price_regularPriceFormattedValue: price?.regularPriceFormattedValue,
    price_softPriceFormattedValue: price?.regularPriceFormattedValue,
    sizeGuide: product.sizeGuide,
    sku: product.sku,
    soldIndividually: product.soldIndividually,
    variantLength: product.variantLength,
    variantWaist: product.variantWaist,
    variantOptions: product.variantOptions,
    breadcrumb: product.url,
  };
  return Object.fromEntries(Object.entries(values).map(([name, value]) => [name, defaultToEmptyString(value)]));
}
