import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { pictureColors, svg } from './svg.ts';

type Shape = [tag: string, attributes: Record<string, string>];

const { resolve } = createRequire(import.meta.url);

/**
 * Returns the shapes of an icon from the app's icon package. The package itself cannot draw them here, because it needs
 * React Native.
 */
function readShapes(name: string): Shape[] {
  const file: { __iconData?: { node: Shape[] } } = {};
  const code = readFileSync(resolve(`lucide-react-native/icons/${name}`), 'utf8');
  new Function('exports', 'require', code)(file, () => () => undefined);
  return file.__iconData?.node ?? [];
}

type IconStyle = { color?: string; fill?: string; size?: number; box?: number; turn?: number };

/** Draws an icon in the middle of a square. Its lines have the same thickness at every size. */
export function drawIcon(
  name: string,
  { color = pictureColors.black, fill = 'none', size = 24, box = size, turn = 0 }: IconStyle = {},
) {
  const shapes = readShapes(name).map(([tag, { key, ...attributes }]) => {
    const text = Object.entries(attributes).map(([attribute, value]) => `${attribute}="${value}"`);
    return `<${tag} ${text.join(' ')}/>`;
  });
  const margin = (box - size) / 2;
  return svg(
    { width: box, height: box },
    `<g transform="translate(${margin} ${margin}) scale(${size / 24}) rotate(${turn} 12 12)" fill="${fill}" stroke="${color}" stroke-width="${1.6 * (24 / size)}" stroke-linecap="round" stroke-linejoin="round">${shapes.join('')}</g>`,
  );
}
