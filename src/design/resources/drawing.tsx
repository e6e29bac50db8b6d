import type { LucideIcon } from 'lucide-react-native';
import type { ComponentType } from 'react';
import { drawnProps, SvgMarkup, type SvgProps } from '@/platform/drawing';
import type { StyleProp, ViewStyle } from '@/platform/ui';
import { palette } from '../theme';

export type DrawingProps = Omit<SvgProps, 'style'> & { style?: StyleProp<ViewStyle> };
export type Drawing = ComponentType<DrawingProps>;

/** The box of an icon that is pressed by itself, in points. */
const box = 44;
/** The field on which the icon family is drawn. */
const field = 24;

type Look = {
  /** Width of the drawn field in points. */
  size?: number;
  /** Whether the icon stands in the middle of a pressable box. */
  boxed?: boolean;
  color?: string;
  fill?: string;
};

/** The family types its icons in another way for the browser than for phones. */
type Glyph = ComponentType<DrawingProps & { size: number }>;
type LineIconProps = DrawingProps & { Glyph: Glyph; look: Look };

/** An icon of the family. Whatever its size, its lines are drawn equally thick. */
function LineIcon({ Glyph, look, viewBox, ...props }: LineIconProps) {
  const { size = field, boxed, color = palette.black, fill = 'none' } = look;
  const side = boxed ? box : size;
  return (
    <Glyph
      size={side}
      color={color}
      fill={fill}
      strokeWidth={1.6 * (field / size)}
      viewBox={around(viewBox ?? `0 0 ${side} ${side}`, size, side)}
      // Without it the family hides every icon from screen readers that has no aria property.
      aria-hidden={false}
      {...drawnProps(props)}
    />
  );
}

/** From a view of the box in points to the field's own measure, the field being in the middle of the box. */
function around(viewBox: string, size: number, side: number) {
  const [x = 0, y = 0, width = side, height = side] = viewBox.split(/[ ,]+/).map(Number);
  const margin = (side - size) / 2;
  return [x - margin, y - margin, width, height].map((value) => (value * field) / size).join(' ');
}

/** The glyph is asked for when it is drawn: a screen needs few of them, and the others are not loaded. */
export const line =
  (glyph: () => LucideIcon, look: Look = {}): Drawing =>
  (props) => <LineIcon Glyph={glyph() as unknown as Glyph} look={look} {...props} />;

/** A drawing of our own, in the given colour where it names none. */
export const mark =
  (xml: string, color: string = palette.black): Drawing =>
  (props) => <SvgMarkup xml={xml} color={color} {...(props as SvgProps)} />;
