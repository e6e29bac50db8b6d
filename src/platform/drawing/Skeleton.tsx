import type { ComponentProps } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import Svg, { Rect } from 'react-native-svg';
import { AnimatedView, animations } from '@/platform/ui';

type Props = ViewProps & {
  viewBox: string;
  background: string;
  shimmer: string;
  rects: Pick<ComponentProps<typeof Rect>, 'x' | 'y' | 'width' | 'height' | 'rx' | 'ry'>[];
};

/** A placeholder that is shown while content loads. `style` sets its size. */
export function Skeleton({ viewBox, background, shimmer, rects, style, ...props }: Props) {
  const drawnIn = (fill: string) => (
    <Svg width="100%" height="100%" viewBox={viewBox}>
      {rects.map((rect) => (
        <Rect key={`${rect.x} ${rect.y}`} {...rect} fill={fill} />
      ))}
    </Svg>
  );
  return (
    <View {...props} style={style}>
      {drawnIn(background)}
      <AnimatedView {...animations.flash} style={StyleSheet.absoluteFill}>
        {drawnIn(shimmer)}
      </AnimatedView>
    </View>
  );
}
