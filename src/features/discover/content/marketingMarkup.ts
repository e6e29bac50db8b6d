import camelCase from 'lodash/camelCase';
import type { HtmlNode } from '@/platform/html';

/** Of a declaration's value: points where it is a number. */
function readValue(text: string): string | number {
  const number = Number(text.replace('px', ''));
  return text === '' || Number.isNaN(number) ? text : number;
}

/** A card may look as it likes within its frame, but not lie over the rest of the app. */
const isHarmless = (name: string, value: string) => name !== 'position' || value === 'absolute' || value === 'relative';

/** The declarations of a `style` attribute as the app's views take them. */
export function readInlineStyle(style = ''): Record<string, string | number> {
  const declarations = style.split(';').flatMap((piece) => {
    const [property, value] = piece.split(':').map((part) => part.trim());
    const name = camelCase(property);
    return name && value && isHarmless(name, value) ? [[name, readValue(value)] as const] : [];
  });
  return Object.fromEntries(declarations);
}

const escaped = (text: string) => text.replaceAll('&', '&amp;').replaceAll('"', '&quot;').replaceAll('<', '&lt;');

/** Markup is read without regard to case, but in drawings it matters. */
const drawingAttributes = new Map(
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

/** A drawing as it stood in the markup. */
export function writeSvg({ name = '', attribs = {}, children = [] }: HtmlNode): string {
  const attributes = Object.entries(attribs).map(
    ([key, value]) => ` ${drawingAttributes.get(key) ?? key}="${escaped(value)}"`,
  );
  const start = `<${name}${attributes.join('')}`;
  const inner = children.filter(({ type }) => type === 'tag').map(writeSvg);
  return inner.length ? `${start}>${inner.join('')}</${name}>` : `${start} />`;
}
