import { extractPC9FromPC13 } from '@/commerce/sizes';
import { merakDataSource, vellsDataSource } from '@/data';
import { getRegionSpecificData } from '@/env';
import type { SimilarProducts } from '@/records/recommendation';
import type { RecommendedProduct } from '@/ui/products';

const toCards = ({ data }: SimilarProducts): RecommendedProduct[] =>
  (data.getSimilarRecos ?? []).map(({ productDetail }) => ({
    title: productDetail.title,
    product_id: productDetail.productId,
    regular_price: productDetail.regularPrice,
    hard_mark_price: productDetail.hardMarkPrice,
    soft_mark_price: productDetail.softMarkPrice,
    image_link: productDetail.imageLink,
    data: { price: { currencyIso: productDetail.isocode } },
  }));

const fetchCards = async (pc9: string) =>
  toCards(await vellsDataSource.recommendation.fetchPDPRecommendation({ pc9s: [pc9] }));

/** Its own service knows India's prices, and nothing else. */
async function fetchIndianCards(productId: string): Promise<RecommendedProduct[]> {
  const { recs } = await merakDataSource.recommendation.fetchPDPRecommendation({ productId });
  return recs.map((card) => ({ ...card, data: { price: { currencyIso: 'INR' } } }));
}

export const fetchSimilarStyles = (pc9: string) => getRegionSpecificData(fetchCards, fetchCards, fetchIndianCards)(pc9);

/** Those that are there in a size, each of which opens in it. */
export async function fetchSimilarStylesInSize(variantCode: string) {
  const pc9 = extractPC9FromPC13(variantCode);
  const size = variantCode.slice(pc9.length);
  const cards = toCards(await vellsDataSource.recommendation.fetchSimilarInStockProducts({ pc9, size }));
  return cards.map((card) => ({ ...card, product_id: `${card.product_id}${size}` }));
}
