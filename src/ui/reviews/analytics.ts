import { getGlobalProperties } from '@/core/analytics';
import { sendScreenView as show, sendEvent as track } from '@/core/analytics/send';
import type { Properties } from '@/platform/analytics';

type ReviewLocation = 'pdp' | 'review details';
const createInteractionTracker =
  (action_detail: string, location: ReviewLocation) =>
  (product_id?: string): void =>
    track('Review Interaction', { action_detail, location, product_id, ...getGlobalProperties() });

export const trackWriteReviewsPressed = (product_id: string) => track('Write a Review Click', { product_id });
export const trackWriteReviewsScreen = (product_id: string) => show('Write a Review', { product_id });
export const trackProductReviewSubmit = (properties: Properties) => track('Product Reviewed', { ...properties });

export const trackReviewScreenView = (product_id?: string) => show('Product Reviews', { product_id });

export const viewedReviewFromProductDetailPage = createInteractionTracker('viewed review', 'pdp');
export const tappedBeTheFirstToWriteAReview = createInteractionTracker('be the first to write a review', 'pdp');
export const tappedWriteAReview = createInteractionTracker('write a review', 'review details');
export const tappedImageInReview = createInteractionTracker('image tapped', 'review details');
export const trackReviewsImageCarouselPress = createInteractionTracker('image carousel', 'review details');

export const viewedRatingsAndReviewsDetailsPage = (product_id?: string) =>
  show('Review Details', { product_id, ...getGlobalProperties() });

export const trackReviewPageFiltersApplied = (filters: { type: string; value: unknown }[], product_id?: string) =>
  track('Review Interaction', { action_detail: 'filter applied', filters, product_id, ...getGlobalProperties() });

export const trackReviewSortBy = (sort_type: string, product_id?: string) =>
  track('Review Interaction', { action_detail: 'sort applied', sort_type, product_id, ...getGlobalProperties() });
