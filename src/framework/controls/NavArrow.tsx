import { useEffect } from 'react';
import { Line, Svg } from '@/platform/drawing';
import { type StyleProp, View, type ViewStyle } from '@/platform/ui';

type Props = { height?: number; width?: number; color?: string; strokeWidth?: number; style?: StyleProp<ViewStyle> };

/** A chevron that points right. */
export function NavArrow({ height = 16, width = 10, color = 'black', strokeWidth = 1, style }: Props) {
  useEffect(() => {
    if (height % 2) console.warn(`NavArrow component: height should be an even number; provided ${height}`);
  }, [height]);
  const tip = { x2: width, y2: Math.round(height / 2), stroke: color, strokeWidth };
  return (
    <View style={style}>
      <Svg aria-hidden width={width} height={height}>
        <Line x1={0} y1={0} {...tip} />
        <Line x1={0} y1={height} {...tip} />
      </Svg>
    </View>
  );
}
