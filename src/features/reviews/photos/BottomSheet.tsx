import { type ReactNode, useEffect, useState } from 'react';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Animated, PanResponder, ScrollView, StyleSheet, useWindowDimensions, View } from '@/platform/ui';
import { Touchable } from '@/ui/controls';

type Props = { children: ReactNode; initialSheetHeight?: number };

const animationDuration = 500;

/**
 * A sheet that covers the bottom of a screen. A swipe or a tap on its grip opens it to two thirds of the screen, and
 * closes it again.
 */
export function BottomSheet({ children, initialSheetHeight = 112 }: Props) {
  const tr = useTr();
  const tallest = (useWindowDimensions().height * 2) / 3;
  const [isOpen, setIsOpen] = useState(false);
  /** How far the sheet is below its final position. */
  const [offset] = useState(() => new Animated.Value(initialSheetHeight));

  const settle = () =>
    Animated.timing(offset, { toValue: 0, duration: animationDuration, useNativeDriver: false }).start();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the sheet slides in only once
  useEffect(settle, []);

  const openOrClose = (open: boolean) => {
    // The sheet gets its new height immediately. When it opens, the offset keeps the grip in its place until the
    // animation starts.
    if (open !== isOpen) offset.setValue(open ? tallest - initialSheetHeight : 0);
    setIsOpen(open);
    settle();
  };
  const { panHandlers } = PanResponder.create({
    // Reacts only to vertical swipes, so that taps still reach the grip. When the sheet is open, its content scrolls
    // instead.
    onMoveShouldSetPanResponder: (_event, { dx, dy }) => !isOpen && Math.abs(dy) > Math.abs(dx) + 4,
    onPanResponderMove: (_event, { dy }) => offset.setValue(Math.max(0, dy)),
    onPanResponderRelease: (_event, { dy, vy }) => (dy < 0 && vy <= 0 ? openOrClose(true) : settle()),
    onPanResponderTerminate: settle,
  });
  const grip = PanResponder.create({
    onMoveShouldSetPanResponder: (_event, { dy }) => Math.abs(dy) > 4,
    onPanResponderMove: (_event, { dy }) => offset.setValue(Math.max(0, dy)),
    onPanResponderRelease: (_event, { dy }) => openOrClose(dy < 0),
    onPanResponderTerminate: settle,
  });
  const { READ_LESS, READ_MORE } = trKeys.ProductDisplay;
  return (
    <Animated.View
      {...panHandlers}
      style={[styles.sheet, { height: isOpen ? tallest : initialSheetHeight, transform: [{ translateY: offset }] }]}
    >
      <View {...grip.panHandlers}>
        <Touchable
          role="button"
          aria-label={tr.string(isOpen ? READ_LESS : READ_MORE)}
          aria-expanded={isOpen}
          style={styles.grip}
          onPress={() => openOrClose(!isOpen)}
        >
          <View style={styles.bar} />
        </Touchable>
      </View>
      <ScrollView scrollEnabled={isOpen} contentContainerStyle={styles.content}>
        {children}
      </ScrollView>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  sheet: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    backgroundColor: palette.white,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    boxShadow: '0 -4px 12px rgba(0, 0, 0, 0.15)',
  },
  grip: { height: 36, alignItems: 'center', paddingTop: 16 },
  bar: { width: 50, height: 4, borderRadius: 2, backgroundColor: palette.mediumGrey },
  content: { gap: 4, paddingHorizontal: 24, paddingBottom: 24 },
});
