import { getGlobalProperties } from '@/core/analytics';
import { sendScreenView as show, sendEvent as track } from '@/core/analytics/send';
import type { Properties } from '@/platform/analytics';

type Place = 'pdp' | 'review details';
const interaction =
  (action_detail: string, location: Place) =>
  (product_id?: string): void =>
    track('Review Interaction', { action_detail, location, product_id, ...getGlobalProperties() });

export const trackWriteReviewsPressed = (product_id: string) => track('Write a Review Click', { product_id });
export const trackWriteReviewsScreen = (product_id: string) => show('Write a Review', { product_id });
export const trackProductReviewSubmit = (properties: Properties) => track('Product Reviewed', { ...properties });

export const trackReviewScreenView = (product_id?: string) => show('Product Reviews', { product_id });

export const viewedReviewFromProductDetailPage = interaction('viewed review', 'pdp');
export const tappedBeTheFirstToWriteAReview = interaction('be the first to write a review', 'pdp');
export const tappedWriteAReview = interaction('write a review', 'review details');
export const tappedImageInReview = interaction('image tapped', 'review details');
export const trackReviewsImageCarouselPress = interaction('image carousel', 'review details');

export const viewedRatingsAndReviewsDetailsPage = (product_id?: string) =>
  show('Review Details', { product_id, ...getGlobalProperties() });

export const trackReviewPageFiltersApplied = (filters: { type: string; value: unknown }[], product_id?: string) =>
  track('Review Interaction', { action_detail: 'filter applied', filters, product_id, ...getGlobalProperties() });

export const trackReviewSortBy = (sort_type: string, product_id?: string) =>
  track('Review Interaction', { action_detail: 'sort applied', sort_type, product_id, ...getGlobalProperties() });
