import camelCase from 'lodash/camelCase';
import type { HtmlNode } from '@/platform/html';

/** Converts a value such as "10px" to a number, and keeps other texts. */
function parseStyleValue(text: string): string | number {
  const number = Number(text.replace('px', ''));
  return text === '' || Number.isNaN(number) ? text : number;
}

/** Returns false for positions with which a card could cover the rest of the app. */
const isAllowedStyle = (name: string, value: string) =>
  name !== 'position' || value === 'absolute' || value === 'relative';

/** Converts a `style` attribute into a style for the app's views. */
export function parseInlineStyle(style = ''): Record<string, string | number> {
  const declarations = style.split(';').flatMap((piece) => {
    const [property, value] = piece.split(':').map((part) => part.trim());
    const name = camelCase(property);
    return name && value && isAllowedStyle(name, value) ? [[name, parseStyleValue(value)] as const] : [];
  });
  return Object.fromEntries(declarations);
}

const escapeXml = (text: string) => text.replaceAll('&', '&amp;').replaceAll('"', '&quot;').replaceAll('<', '&lt;');

/** The HTML parser returns attribute names in lower case, but SVG needs these capital letters. */
const svgAttributeNames = new Map(
  [
    'viewBox',
    'preserveAspectRatio',
    'gradientUnits',
    'gradientTransform',
    'patternUnits',
    'patternContentUnits',
    'patternTransform',
    'clipPathUnits',
    'maskUnits',
    'maskContentUnits',
  ].map((name) => [name.toLowerCase(), name]),
);

/** Converts a parsed drawing back into SVG text. */
export function writeSvg({ name = '', attribs = {}, children = [] }: HtmlNode): string {
  const attributes = Object.entries(attribs).map(
    ([key, value]) => ` ${svgAttributeNames.get(key) ?? key}="${escapeXml(value)}"`,
  );
  const start = `<${name}${attributes.join('')}`;
  const inner = children.filter(({ type }) => type === 'tag').map(writeSvg);
  return inner.length ? `${start}>${inner.join('')}</${name}>` : `${start} />`;
}
