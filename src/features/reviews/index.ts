export { getFitText } from './model/reviewer';
export { fetchRecentReview } from './recentReviews';
