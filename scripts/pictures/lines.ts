import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { ink, svg } from './svg.ts';

type Shape = [tag: string, attributes: Record<string, string>];

const { resolve } = createRequire(import.meta.url);

/** The shapes of one icon of the app's family. The package itself draws with the phone's kit, which Node lacks. */
function shapesOf(name: string): Shape[] {
  const file: { __iconData?: { node: Shape[] } } = {};
  const code = readFileSync(resolve(`lucide-react-native/icons/${name}`), 'utf8');
  new Function('exports', 'require', code)(file, () => () => undefined);
  return file.__iconData?.node ?? [];
}

type Look = { color?: string; fill?: string; size?: number; box?: number; turn?: number };

/** An icon in the middle of a square box, with lines as thick as those on the screens. */
export function line(name: string, { color = ink.black, fill = 'none', size = 24, box = size, turn = 0 }: Look = {}) {
  const shapes = shapesOf(name).map(([tag, { key, ...attributes }]) => {
    const text = Object.entries(attributes).map(([attribute, value]) => `${attribute}="${value}"`);
    return `<${tag} ${text.join(' ')}/>`;
  });
  const margin = (box - size) / 2;
  return svg(
    { width: box, height: box },
    `<g transform="translate(${margin} ${margin}) scale(${size / 24}) rotate(${turn} 12 12)" fill="${fill}" stroke="${color}" stroke-width="${1.6 * (24 / size)}" stroke-linecap="round" stroke-linejoin="round">${shapes.join('')}</g>`,
  );
}
