export { fitText } from './model/reviewer';
export { fetchRecentReview, type RecentReviews } from './recent';
