export * from './analytics';
export { openReviews, type ReviewedProduct } from './openReviews';
export { ProductDisplayReviewSummary } from './ProductDisplayReviewSummary';
export { RatingView } from './RatingView';
