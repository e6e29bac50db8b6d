export { fetchRecentReview, type RecentReviews } from './recent';
