export { isContactLink, isWebPage } from './addresses';
export { PageFailure } from './PageFailure';
export { WebViewWithActivity } from './WebViewWithActivity';
