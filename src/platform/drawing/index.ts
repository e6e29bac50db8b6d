export {
  Defs,
  Line,
  LinearGradient,
  Rect,
  Stop,
  Svg,
} from 'react-native-svg';
export { Code128, modulesOf, QrCode } from './codes';
export { drawnProps } from './drawnProps';
export { Skeleton } from './Skeleton';
export { SvgMarkup, type SvgProps } from './SvgMarkup';
