export { fitText } from './model/reviewer';
export { fetchRecentReview } from './recent';
