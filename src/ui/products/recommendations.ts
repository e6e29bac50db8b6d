import { sendEvent as track } from '@/core/analytics/send';
import { productRecommendationsEnabled } from '@/core/featureFlags';
import type { SimilarProducts } from '@/records/recommendation';
import type { RecommendedProduct } from './CarouselComponent';

type Recommendation = { recommendedProducts?: readonly unknown[]; cartProducts?: readonly unknown[] };

/**
 * Returns true if there are recommendations to show. Each service has a different name for its list. @public For pages
 * that leave out the whole section if there are none.
 */
export function displayRecommendedProducts(recommendation?: Recommendation, cartProducts?: readonly unknown[]) {
  if (!productRecommendationsEnabled()) return false;
  const lists = [recommendation?.recommendedProducts, recommendation?.cartProducts ?? cartProducts];
  return lists.some((list) => Array.isArray(list) && list.length > 0);
}

export const trackRecommendationImpressions = (location: string, products: unknown, recommendation?: string) =>
  track('Recommendations Impression', { impressions_count: 1, location, products, recommendation });

export const trackRecommendationClicks = (product_id: string | undefined, products: unknown, recommendation?: string) =>
  track('Recommendations Clickthrough', { product_id, products, recommendation });

/** Converts similar products to the format of the carousel, each with the currency of its price. */
export const toRecommendedProducts = ({ data }: SimilarProducts): RecommendedProduct[] =>
  (data.getSimilarRecos ?? []).map(({ productDetail }) => ({
    title: productDetail.title,
    link: productDetail.link,
    product_id: productDetail.productId,
    regular_price: productDetail.regularPrice,
    hard_mark_price: productDetail.hardMarkPrice,
    soft_mark_price: productDetail.softMarkPrice,
    image_link: productDetail.imageLink,
    color: productDetail.color,
    data: { price: { currencyIso: productDetail.isocode } },
  }));
