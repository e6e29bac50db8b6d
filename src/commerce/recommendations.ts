import type { CartProduct } from '@/records/cart';

type PricedProduct = { price?: { regularPrice?: number } };
type Entry = { product: PricedProduct & Partial<Pick<CartProduct, 'baseOptions'>> };

/**
 * Returns the request for products that match the product on screen or, without one, the products in the bag. Returns
 * `undefined` if there is nothing to match.
 */
export function getOldPDPRecommendationPayload(
  entries: Entry[] = [],
  excludesBag = false,
  currentProduct?: PricedProduct & { code: string },
) {
  const recommendFor = (pc_9: string, { price }: PricedProduct) => ({ pc_9, regular_price: price?.regularPrice ?? 0 });
  const inBag = entries.flatMap(({ product }) =>
    (product.baseOptions ?? [])
      .filter(({ variantType, selected }) => variantType === 'PC9Product' && selected?.code)
      .map(({ selected }) => recommendFor(selected.code, product)),
  );
  const cartProducts = currentProduct ? [recommendFor(currentProduct.code, currentProduct)] : inBag;
  if (cartProducts.length === 0) return undefined;
  return { cartProducts, exclude_pc9s: excludesBag ? inBag.map(({ pc_9 }) => pc_9) : [] };
}
