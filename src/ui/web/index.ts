export { isForPhone, isWebPage } from './addresses';
export { WebViewWithActivity } from './WebViewWithActivity';
