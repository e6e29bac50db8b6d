import { DomUtils, parseDocument } from 'htmlparser2';

export type HtmlNode = {
  type: string;
  /** The tag name of an element, in lower case. */
  name?: string;
  attribs?: Record<string, string>;
  /** The content of a text node. */
  data?: string;
  children?: HtmlNode[];
  parent: HtmlNode | null;
};

export const parseHtml = (html: string): HtmlNode[] => parseDocument(html).children as unknown as HtmlNode[];

/** Decodes HTML entities. Text that looks like a tag stays. */
export const decodeHtml = (text: string): string => DomUtils.textContent(parseDocument(text.replaceAll('<', '&lt;')));

const blockTags = new Set(
  'address article aside blockquote body center dd div dl dt figcaption figure footer form h1 h2 h3 h4 h5 h6 header hr html img li main nav ol p pre section table tbody td tfoot th thead tr ul'.split(
    ' ',
  ),
);
// The HTML of marketing cards contains these elements. They count as blocks, so each begins on a new line.
for (const name of ['container', 'primary-button', 'secondary-button', 'svg']) blockTags.add(name);
const textTags = new Set('p h1 h2 h3 h4 h5 h6 pre li ul ol dt dd td th figcaption'.split(' '));

export const isBlock = (node: HtmlNode): boolean => blockTags.has(node.name ?? '');
/** Returns true if the whole content of the element is shown as one text. */
export const isTextElement = (node: HtmlNode): boolean => textTags.has(node.name ?? '') || !isBlock(node);
export const isBlank = (node: HtmlNode): boolean => node.type === 'text' && !node.data?.trim();
/** Returns true for comments, scripts and style sheets. */
export const isHidden = (node: HtmlNode): boolean => !['text', 'tag'].includes(node.type);

/**
 * Returns the text as browsers show it: each run of white space becomes one space, and there is none at the start and
 * the end of a block.
 */
export function visibleText(node: HtmlNode, index: number, siblings: HtmlNode[]): string {
  const text = (node.data ?? '').replace(/[ \t\r\n\f]+/g, ' ');
  const edge = (sibling: HtmlNode | undefined) =>
    sibling ? isBlock(sibling) || sibling.name === 'br' : !node.parent || isBlock(node.parent);
  const start = edge(siblings[index - 1]) ? text.trimStart() : text;
  return edge(siblings[index + 1]) ? start.trimEnd() : start;
}
