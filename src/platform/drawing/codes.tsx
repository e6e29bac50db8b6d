import Svg, { Path, Rect } from 'react-native-svg';
import { drawBars, encodeCode128 } from './code128';

/** The width of the light border around a QR code, in squares. Scanners need the border to find the code. */
const margin = 4;

/** `size` includes the light border. */
export function QrCode({
  value,
  size = 100,
  background = '#FFFFFF',
}: {
  value: string;
  size?: number;
  background?: string;
}) {
  // Loaded only when needed: the encoder is large, and few screens draw a QR code.
  const { drawQrSquares } = require('./qrSquares') as typeof import('./qrSquares');
  const fields = value ? drawQrSquares(value) : undefined;
  if (!fields) return null;
  const all = fields.count + 2 * margin;
  return (
    <Svg width={size} height={size} viewBox={`${-margin} ${-margin} ${all} ${all}`}>
      <Rect x={-margin} y={-margin} width={all} height={all} fill={background} />
      <Path d={fields.path} fill="#000000" />
    </Svg>
  );
}

type BarProps = { value: string; moduleWidth: number; height: number; background?: string };

export function Code128({ value, moduleWidth, height, background = '#FFFFFF' }: BarProps) {
  const codes = encodeCode128(value);
  if (!codes) return null;
  const { path, width } = drawBars(codes);
  return (
    <Svg width={width * moduleWidth} height={height} viewBox={`0 0 ${width} 1`} preserveAspectRatio="none">
      <Rect width={width} height={1} fill={background} />
      <Path d={path} fill="#000000" />
    </Svg>
  );
}

/** Returns the width of the value's bar code in modules, or 0 if the value has no valid bar code. */
export function countBarCodeModules(value: string): number {
  const codes = encodeCode128(value);
  return codes ? drawBars(codes).width : 0;
}
