import { isValidColor, withOpacity } from './colorMath';
import type { ColorVariant } from './lists';
import { black, type ColorScale, palette, themeColorSpotTints, variants, white } from './palette';

const scales: Record<string, ColorScale> = { ...palette, ...variants };
const blackAndWhite: Record<string, string> = { white: white.hex, black: black.hex };

export type ColorName = 'white' | 'black' | ColorVariant | keyof typeof palette;

/**
 * Returns the colour for a name from the theme. Other valid colours are returned unchanged. A hue below 1 is used as
 * the opacity.
 */
export function getColor(name: string | undefined, hue: number | string = 500, alpha = 1): string | undefined {
  if (Number(hue) < 1) return getColor(name, 500, Number(hue));
  if (!themeColorSpotTints.includes(String(hue)))
    throw new Error(`[@vells/theme error]: ${hue} is not a valid option for a hue.`);
  if (name === undefined) return;
  const hex = blackAndWhite[name] ?? scales[name]?.[Number(hue) as keyof ColorScale].hex;
  if (hex) return withOpacity(hex, alpha);
  return isValidColor(name) ? name : undefined;
}
