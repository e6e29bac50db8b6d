/** If several states are set, the first one in this list determines the colours. */
export const themeStateProps = ['active', 'disabled', 'focused', 'pressed', 'selected'] as const;
export const themeColorModes = ['light', 'dark'] as const;
export const themeButtonModes = ['default', 'outline'] as const;
const themeFormModes = ['invalid'] as const;
export const themeColorVariants = ['default', 'inverted', 'brand', 'primary', 'success', 'warning', 'danger'] as const;
export const themeFontWeights = [
  ...['100', '200', '300', '400', '500', '600', '700', '800', '900'],
  ...['light', 'normal', 'bold', 'bolder'],
] as const;

export type ThemeState = (typeof themeStateProps)[number];
export type ColorMode = (typeof themeColorModes)[number];
export type ButtonMode = (typeof themeButtonModes)[number];
export type FormMode = (typeof themeFormModes)[number];
export type ColorVariant = (typeof themeColorVariants)[number];

export type StateProps = Partial<Record<ThemeState, boolean>>;
