export { useRedirectReport } from './list/useRedirect';
export { searchQuery, shopAllCategories } from './model/query';
export { openProduct } from './openProduct';
