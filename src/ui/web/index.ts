export { isForPhone, isWebPage } from './addresses';
export { PageFailure } from './PageFailure';
export { WebViewWithActivity } from './WebViewWithActivity';
