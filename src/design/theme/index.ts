export { helpers } from './helpers';
export { type PaletteColor, palette } from './palette';
export { fontFamily, type TextStyleName, typography } from './typography';
