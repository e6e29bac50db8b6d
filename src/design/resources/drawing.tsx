import type { LucideIcon } from 'lucide-react-native';
import type { ComponentType } from 'react';
import { SvgMarkup, type SvgProps, toSvgProps } from '@/platform/drawing';
import type { StyleProp, ViewStyle } from '@/platform/ui';
import { palette } from '../theme';

export type DrawingProps = Omit<SvgProps, 'style'> & { style?: StyleProp<ViewStyle> };
export type Drawing = ComponentType<DrawingProps>;

/** The width and height of the box around a `boxed` icon, in pixels. */
const touchAreaSize = 44;
/** The size of the grid on which the icon package draws its icons. */
const gridSize = 24;

type IconLook = {
  /** The width of the icon without its box, in pixels. */
  size?: number;
  /** Centres the icon in a box that is large enough for a finger. */
  boxed?: boolean;
  color?: string;
  fill?: string;
};

/** The icon package has different types for browsers and phones. This type replaces both. */
type Glyph = ComponentType<DrawingProps & { size: number }>;
type LineIconProps = DrawingProps & { Glyph: Glyph; look: IconLook };

/** An icon from the icon package. Its lines have the same thickness at every size. */
function LineIcon({ Glyph, look, viewBox, ...props }: LineIconProps) {
  const { size = gridSize, boxed, color = palette.black, fill = 'none' } = look;
  const side = boxed ? touchAreaSize : size;
  return (
    <Glyph
      size={side}
      color={color}
      fill={fill}
      strokeWidth={1.6 * (gridSize / size)}
      viewBox={toGridViewBox(viewBox ?? `0 0 ${side} ${side}`, size, side)}
      // Without this prop, the icon package hides icons from screen readers, unless they have another aria prop.
      aria-hidden={false}
      {...toSvgProps(props)}
    />
  );
}

/**
 * Converts a `viewBox` from pixels to the units of the grid on which the icon is drawn. The pixels are counted from the
 * top left corner of the icon, or of the box around it.
 */
function toGridViewBox(viewBox: string, size: number, side: number) {
  const [x = 0, y = 0, width = side, height = side] = viewBox.split(/[ ,]+/).map(Number);
  const margin = (side - size) / 2;
  return [x - margin, y - margin, width, height].map((value) => (value * gridSize) / size).join(' ');
}

/** Takes a function that returns the icon, so that a screen loads only the icons that it draws. */
export const createLineIcon =
  (glyph: () => LucideIcon, look: IconLook = {}): Drawing =>
  (props) => <LineIcon Glyph={glyph() as unknown as Glyph} look={look} {...props} />;

/** One of the app's own drawings. `color` is used where the drawing does not set a colour. */
export const createSvgIcon =
  (xml: string, color: string = palette.black): Drawing =>
  (props) => <SvgMarkup xml={xml} color={color} {...(props as SvgProps)} />;
