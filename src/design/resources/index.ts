export type { Drawing, DrawingProps } from './drawing';
export { type IconName, SvgRes } from './icons';
export { imgRes, type PictureName } from './pictures';
