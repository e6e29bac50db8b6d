import { trackClickToReviews } from '@/core/analytics/navigation';
import { navPush } from '@/core/navigation';
import { tr, trKeys } from '@/i18n';

/** Data about the product whose reviews are listed. */
export type ReviewedProduct = {
  pc9?: string;
  rating?: number;
  reviewCount?: number | string;
  contentLocale?: string;
  colorName?: string;
  imageUrl?: string;
  productName?: string;
  /** The list scrolls to this review. */
  reviewIndex?: number;
};

export function openReviews(componentId: string, { rating, ...product }: ReviewedProduct): void {
  trackClickToReviews('Reviews');
  const passProps = {
    productComponentId: componentId,
    initialAverageRating: rating,
    headerTitle: tr.string(trKeys.ProductDisplay.REVIEWS),
    ...product,
  };
  navPush(componentId, { name: 'ProductReviewsScreen', passProps }).catch(() => {});
}
