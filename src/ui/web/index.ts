export { isWebPage } from './addresses';
export { WebViewWithActivity, WebViewWithActivityWrapper } from './WebViewWithActivity';
