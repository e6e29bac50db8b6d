import type { Options } from './types';

const isPlainObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype && !('uri' in value);

/** Later options override earlier ones, key by key. Lists and images are replaced as a whole. */
export function mergeOptions(...all: (Options | undefined)[]): Options {
  const merged: Options = {};
  for (const options of all) {
    for (const [name, value] of Object.entries(options ?? {})) {
      const before = merged[name];
      merged[name] = isPlainObject(before) && isPlainObject(value) ? mergeOptions(before, value) : value;
    }
  }
  return merged;
}

/** Returns true if the screen below is visible through a screen with these options. */
export function isTranslucent({ layout }: Options): boolean {
  const colours = [layout?.componentBackgroundColor, layout?.backgroundColor];
  return colours.every((colour) => colour === undefined || opacityOf(String(colour)) < 1);
}

function opacityOf(colour: string): number {
  if (colour === 'transparent') return 0;
  const hex = /^#(?:[\da-f]{3}([\da-f])|[\da-f]{6}([\da-f]{2}))$/i.exec(colour);
  if (hex) return Number.parseInt(hex[1] ? hex[1] + hex[1] : (hex[2] ?? ''), 16) / 255;
  const part = /^(?:rgb|hsl)a?\((.*)\)$/i
    .exec(colour)?.[1]
    ?.trim()
    .split(/[\s,/]+/)[3];
  return part ? Number.parseFloat(part) / (part.endsWith('%') ? 100 : 1) : 1;
}

/** Returns only one of the two background colours, because two half-transparent layers would be too dark. */
export const backgroundOf = ({ layout }: Options) =>
  [layout?.componentBackgroundColor, layout?.backgroundColor].find((colour) => colour && colour !== 'transparent');
