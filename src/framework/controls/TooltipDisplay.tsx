import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';
import { palette } from '../palette';

type Props = {
  show?: boolean;
  /** The edge of the bubble on which the arrow is drawn. `positionX` is the arrow's position along this edge. */
  positionY?: 'top' | 'bottom';
  positionX?: 'left' | 'center' | 'right';
  children?: ReactNode;
  /** This style must set the position of the bubble. */
  style?: StyleProp<ViewStyle>;
  innerStyle?: StyleProp<ViewStyle>;
  tooltipArrowStyle?: StyleProp<ViewStyle>;
};

const arrowSize = 14;

/** A bubble with an arrow. */
export function TooltipDisplay({ show, positionY, positionX = 'center', children, ...looks }: Props) {
  if (!show) return null;
  const isBelow = positionY === 'bottom';
  return (
    <View style={[styles.bubble, looks.style]}>
      <View style={[styles.row, isBelow ? styles.bottom : styles.top, sides[positionX]]}>
        <View
          style={[styles.arrow, { transform: [{ rotate: isBelow ? '-135deg' : '45deg' }] }, looks.tooltipArrowStyle]}
        />
      </View>
      <View style={[styles.inner, looks.innerStyle]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  bubble: {
    position: 'absolute',
    zIndex: 10000,
    backgroundColor: palette.background,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: palette.secondary,
    boxShadow: '0 19px 38px rgba(0,0,0,0.1)',
  },
  row: { position: 'absolute', width: '100%', flexDirection: 'row', alignItems: 'center', zIndex: 1 },
  top: { top: -arrowSize / 2 },
  bottom: { bottom: -arrowSize / 2 },
  arrow: {
    width: arrowSize,
    height: arrowSize,
    backgroundColor: palette.background,
    borderTopWidth: 1,
    borderLeftWidth: 1,
    borderColor: palette.secondary,
    borderTopLeftRadius: 4,
  },
  inner: { paddingHorizontal: 20, paddingVertical: 15 },
});
const sides = StyleSheet.create({
  left: { justifyContent: 'flex-start', left: arrowSize },
  center: { justifyContent: 'center' },
  right: { justifyContent: 'flex-end', right: arrowSize },
});
