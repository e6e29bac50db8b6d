import { extractPC9FromPC13 } from '@/commerce/sizes';
import { vellsDataSource } from '@/data';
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

export const fetchSimilarStyles = async (pc9: string) =>
  toCards(await vellsDataSource.recommendation.fetchPDPRecommendation({ pc9s: [pc9] }));

/** Those that are there in a size, each of which opens in it. */
export async function fetchSimilarStylesInSize(variantCode: string) {
  const pc9 = extractPC9FromPC13(variantCode);
  const size = variantCode.slice(pc9.length);
  const cards = toCards(await vellsDataSource.recommendation.fetchSimilarInStockProducts({ pc9, size }));
  return cards.map((card) => ({ ...card, product_id: `${card.product_id}${size}` }));
}
