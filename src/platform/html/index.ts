export { HtmlView } from './HtmlView';
export { decodeHtml, type HtmlNode } from './nodes';
