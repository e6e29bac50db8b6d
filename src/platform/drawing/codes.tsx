import Svg, { Path, Rect } from 'react-native-svg';
import { barsOf, code128 } from './code128';

/** The light fields around a QR code without which no reader finds it. */
const margin = 4;

/** The size includes the margin. */
export function QrCode({
  value,
  size = 100,
  background = '#FFFFFF',
}: {
  value: string;
  size?: number;
  background?: string;
}) {
  // Few screens draw one, and its rules are long.
  const { qrFields } = require('./qrFields') as typeof import('./qrFields');
  const fields = value ? qrFields(value) : undefined;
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
  const codes = code128(value);
  if (!codes) return null;
  const { path, width } = barsOf(codes);
  return (
    <Svg width={width * moduleWidth} height={height} viewBox={`0 0 ${width} 1`} preserveAspectRatio="none">
      <Rect width={width} height={1} fill={background} />
      <Path d={path} fill="#000000" />
    </Svg>
  );
}

/** How long the bars for a value are, in modules; 0 when there are none. */
export function modulesOf(value: string): number {
  const codes = code128(value);
  return codes ? barsOf(codes).width : 0;
}
