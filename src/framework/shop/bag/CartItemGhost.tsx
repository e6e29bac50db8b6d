import { Skeleton } from '@/platform/drawing';
import { type StyleProp, View, type ViewStyle } from '@/platform/ui';

type Props = {
  width?: number;
  height?: number;
  style?: StyleProp<ViewStyle>;
  contentBackgroundColor?: string;
  contentForegroundColor?: string;
};

const createRectangle = (x: number, y: number, width: number, height: number, rx = 4) => ({ x, y, width, height, rx });

const [title, picture, wishlistButton] = [
  createRectangle(0, 0, 290, 23),
  createRectangle(0, 35, 132, 155),
  createRectangle(0, 197, 138, 31, 19),
];
const [price, stepper] = [createRectangle(159, 41, 162, 22), createRectangle(159, 168, 162, 45)];
const details = [
  createRectangle(159, 72, 162, 12),
  createRectangle(159, 93, 162, 14),
  createRectangle(159, 116, 162, 14),
];

/** The placeholder for a `VariantCartItem` while the bag is loading. */
export const CartItemGhost = ({ width = 350, height = 232, style, ...colors }: Props) => (
  <View style={[{ paddingHorizontal: 10, marginBottom: 30 }, style]}>
    <Skeleton
      viewBox={`0 0 ${width} ${height}`}
      background={colors.contentBackgroundColor ?? '#EFEFEF'}
      shimmer={colors.contentForegroundColor ?? '#F9F9F9'}
      rects={[title, picture, wishlistButton, price, ...details, stepper]}
      style={{ width, height }}
    />
  </View>
);
