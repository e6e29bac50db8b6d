import { themeFontWeights } from './lists';

const arialFaces = {
  light: 'Arial',
  lightItalic: 'Arial-ItalicMT',
  normal: 'Arial',
  italic: 'Arial-ItalicMT',
  bold: 'Arial-BoldMT',
  boldItalic: 'Arial-BoldItalicMT',
  bolder: 'Arial-BoldMT',
  bolderItalic: 'Arial-BoldItalicMT',
};

type FontFaces = typeof arialFaces;

const families: Record<string, FontFaces> = {
  text: arialFaces,
  form: arialFaces,
  label: arialFaces,
  heading: {
    light: 'Interstate-Light',
    lightItalic: 'Interstate-Light',
    normal: 'Interstate-Bold',
    italic: 'Interstate-BoldItalic',
    bold: 'Interstate-Bold',
    boldItalic: 'Interstate-BoldItalic',
    bolder: 'Interstate-Black',
    bolderItalic: 'Interstate-Black',
  },
  code: {
    light: 'Courier',
    lightItalic: 'Courier-Oblique',
    normal: 'Courier',
    italic: 'Courier-Oblique',
    bold: 'Courier-Bold',
    boldItalic: 'Courier-BoldOblique',
    bolder: 'Courier-Bold',
    bolderItalic: 'Courier-BoldOblique',
  },
};

export type FontSize = { fontSize: number; iconSize: number; lineHeight: number; letterSpacing: number };

const sizes = {
  xxs: { fontSize: 9, iconSize: 14, lineHeight: 16, letterSpacing: 1 },
  xs: { fontSize: 10, iconSize: 15, lineHeight: 16, letterSpacing: 0.83 },
  sm: { fontSize: 12, iconSize: 17, lineHeight: 16, letterSpacing: 1 },
  md: { fontSize: 16, iconSize: 25, lineHeight: 24, letterSpacing: 1 },
  lg: { fontSize: 18, iconSize: 27, lineHeight: 24, letterSpacing: 1 },
  xl: { fontSize: 24, iconSize: 36, lineHeight: 28, letterSpacing: 1.5 },
  '2xl': { fontSize: 32, iconSize: 48, lineHeight: 40, letterSpacing: 2.5 },
  '3xl': { fontSize: 54, iconSize: 70, lineHeight: 54, letterSpacing: 0 },
  '4xl': { fontSize: 72, iconSize: 104, lineHeight: 72, letterSpacing: 8 },
} satisfies Record<string, FontSize>;

const headingSizes = {
  ...sizes,
  h6: sizes.xs,
  h5: sizes.sm,
  h4: sizes.md,
  h3: sizes.lg,
  h2: sizes.xl,
  h1: sizes['2xl'],
};

export const fontConfig = {
  families,
  weights: Object.fromEntries(themeFontWeights.map((weight) => [weight, weight])),
  sizes,
};

export type FontRole = { family: FontFaces; sizes: Record<string, FontSize> };

export const fonts: Record<'code' | 'heading' | 'form' | 'text', FontRole> = {
  code: { family: families.code as FontFaces, sizes },
  heading: { family: families.heading as FontFaces, sizes: headingSizes },
  form: { family: arialFaces, sizes },
  text: { family: arialFaces, sizes },
};

const weightKeys: Record<string, 'light' | 'bold' | 'bolder'> = {
  100: 'light',
  200: 'light',
  300: 'light',
  light: 'light',
  600: 'bold',
  700: 'bold',
  800: 'bold',
  bold: 'bold',
  900: 'bolder',
  bolder: 'bolder',
};

/** Returns the font for a role, a weight and a style. A weight only has an effect if it is a string: "700", not 700. */
export function vellsThemeFontResolver(role: string, weight?: string | number, style = 'normal'): string | undefined {
  const key = (typeof weight === 'string' && weightKeys[weight]) || 'normal';
  if (style !== 'italic') return families[role]?.[key];
  return families[role]?.[key === 'normal' ? 'italic' : (`${key}Italic` as const)];
}
