export { useRedirectReport } from './list/useRedirect';
export { openProduct } from './openProduct';
