export { helpers } from './helpers';
export { palette } from './palette';
export { fontFamily, type TextStyleName, typography } from './typography';
