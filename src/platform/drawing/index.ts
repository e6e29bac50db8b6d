export {
  Defs,
  Line,
  LinearGradient,
  Rect,
  Stop,
  Svg,
} from 'react-native-svg';
export { Code128, countBarCodeModules, QrCode } from './codes';
export { Skeleton } from './Skeleton';
export { SvgMarkup, type SvgProps } from './SvgMarkup';
export { toSvgProps } from './toSvgProps';
