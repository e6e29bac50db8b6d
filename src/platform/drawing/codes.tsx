import qrcode from 'qrcode-generator';
import Svg, { Path, Rect } from 'react-native-svg';
import { barsOf, code128 } from './code128';

/** The dark fields as a drawing whose unit is one field; nothing when the text is too long for any code. */
function qrFields(value: string): { path: string; count: number } | undefined {
  const code = qrcode(0, 'M');
  code.addData(String.fromCharCode(...new TextEncoder().encode(value)), 'Byte');
  try {
    code.make();
  } catch {
    return;
  }
  const count = code.getModuleCount();
  const fields = Array.from({ length: count ** 2 }, (_, at) => ({ x: at % count, y: Math.floor(at / count) }));
  const dark = fields.filter(({ x, y }) => code.isDark(y, x));
  return { path: dark.map(({ x, y }) => `M${x} ${y}h1v1h-1z`).join(''), count };
}

export function QrCode({
  value,
  size = 100,
  background = '#FFFFFF',
}: {
  value: string;
  size?: number;
  background?: string;
}) {
  const fields = value ? qrFields(value) : undefined;
  if (!fields) return null;
  return (
    <Svg width={size} height={size} viewBox={`0 0 ${fields.count} ${fields.count}`}>
      <Rect width={fields.count} height={fields.count} fill={background} />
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
