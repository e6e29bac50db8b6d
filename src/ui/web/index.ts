export { isWebPage } from './addresses';
export { WebViewWithActivity } from './WebViewWithActivity';
