import { getOldPDPRecommendationPayload } from '@/commerce/recommendations';
import { extractPC9FromPC13 } from '@/commerce/sizes';
import { merakDataSource, vellsDataSource, vkeDataSource } from '@/data';
import type { CartRecommendation } from '@/records/recommendation';
import { type RecommendedProduct, toRecommendedProducts } from '@/ui/products';
import type { PageProduct } from '../model/product';
import type { FetchRecommendations } from '../rules';

export const fetchSimilarStyles: FetchRecommendations = async ({ code }) =>
  toRecommendedProducts(await vellsDataSource.recommendation.fetchPDPRecommendation({ pc9s: [code] }));

/**
 * Fetches similar products that are in stock in the same size. Their codes contain the size, so that it is selected
 * when the product page opens.
 */
export async function fetchSimilarStylesInSize(variantCode: string) {
  const pc9 = extractPC9FromPC13(variantCode);
  const size = variantCode.slice(pc9.length);
  const cards = toRecommendedProducts(await vellsDataSource.recommendation.fetchSimilarInStockProducts({ pc9, size }));
  return cards.map((card) => ({ ...card, product_id: `${card.product_id}${size}` }));
}

/**
 * The recommendation services in Europe and India send no currency, so this function adds the currency of the page's
 * product.
 */
const copyCurrencyToRecommendations = (
  { price }: PageProduct,
  cards: CartRecommendation[] = [],
): RecommendedProduct[] => cards.map((card) => ({ ...card, data: { price: { currencyIso: price?.currencyIso } } }));

export const fetchRecommendationsForBag: FetchRecommendations = async (product, bag) => {
  const payload = getOldPDPRecommendationPayload(bag, true, product);
  if (!payload) return [];
  const { cartProducts } = await vkeDataSource.recommendation.fetchOldPDPRecommendation(payload);
  return copyCurrencyToRecommendations(product, cartProducts);
};

export const fetchRecommendationsInIndia: FetchRecommendations = async (product, _bag, productId) => {
  const { recs } = await merakDataSource.recommendation.fetchPDPRecommendation({ productId });
  return copyCurrencyToRecommendations(product, recs);
};
