import type { Options } from './types';

const isGroup = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype && !('uri' in value);

/** The later options win, key by key. Lists and pictures are replaced whole. */
export function mergeOptions(...all: (Options | undefined)[]): Options {
  const merged: Options = {};
  for (const options of all) {
    for (const [name, value] of Object.entries(options ?? {})) {
      const before = merged[name];
      merged[name] = isGroup(before) && isGroup(value) ? mergeOptions(before, value) : value;
    }
  }
  return merged;
}

/** Whether what lies below shows through. */
export function isTranslucent({ layout }: Options): boolean {
  const colours = [layout?.componentBackgroundColor, layout?.backgroundColor];
  return colours.every((colour) => colour === undefined || alpha(String(colour)) < 1);
}

function alpha(colour: string): number {
  if (colour === 'transparent') return 0;
  const hex = /^#(?:[\da-f]{3}([\da-f])|[\da-f]{6}([\da-f]{2}))$/i.exec(colour);
  if (hex) return Number.parseInt(hex[1] ? hex[1] + hex[1] : (hex[2] ?? ''), 16) / 255;
  const part = /^(?:rgb|hsl)a?\((.*)\)$/i
    .exec(colour)?.[1]
    ?.trim()
    .split(/[\s,/]+/)[3];
  return part ? Number.parseFloat(part) / (part.endsWith('%') ? 100 : 1) : 1;
}

/** Painted once: two layers of a half-transparent colour would dim twice. */
export const backgroundOf = ({ layout }: Options) =>
  [layout?.componentBackgroundColor, layout?.backgroundColor].find((colour) => colour && colour !== 'transparent');
