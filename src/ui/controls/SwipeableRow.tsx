import { type ReactNode, useRef, useState } from 'react';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { device, pageHost } from '@/platform/device';
import {
  type NativeScrollEvent,
  ScrollView,
  type ScrollViewInstance,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Touchable } from './Touchable';

/** How far one has to swipe on an iPhone. */
const swipeDeleteDetectionWidth = 64;
/** So much room the button takes. */
const swipeDeleteWidthPlusMargin = 88;
/** Elsewhere the row rests here while the button is in view. */
const openOffset = 102;

type Props = {
  children: ReactNode;
  /** Turns the owner's `isSwiped`, which holds the row open on an iPhone; other phones simply stay where it was put. */
  onSwipe: () => void;
  onDelete: () => unknown;
  isSwiped: boolean;
  disabled?: boolean;
  automationID?: string;
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  swipeStyle?: StyleProp<ViewStyle>;
  swipeLabelStyle?: StyleProp<TextStyle>;
  swipeLabel?: string;
};

/** A row that is pushed aside to uncover a red button beside it. It moves its content itself. */
export function SwipeableRow({ children, onSwipe, onDelete, isSwiped, disabled = false, ...props }: Props) {
  const tr = useTr();
  const scroller = useRef<ScrollViewInstance>(null);
  const startIndex = useRef(0);
  const [width, setWidth] = useState<number>();
  // A page cannot be pulled beyond its end, which is how an iPhone closes the row.
  const bounces = device.os === 'ios' && pageHost === undefined;

  const slide = (x: number) => {
    if (!bounces) scroller.current?.scrollTo({ x, animated: true });
  };

  function endDrag({ contentOffset: { x } }: NativeScrollEvent) {
    if (bounces) {
      if (isSwiped ? x < -swipeDeleteDetectionWidth : x > swipeDeleteDetectionWidth) onSwipe();
      return;
    }
    const moved = x - startIndex.current;
    if (moved) slide(moved > 0 ? openOffset : 0);
  }

  /** What was not deleted after all covers the button again. On an iPhone the owner sees to it. */
  const remove = () => Promise.resolve(onDelete()).finally(() => slide(0));

  return (
    <View style={props.style} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <ScrollView
        ref={scroller}
        horizontal
        scrollEnabled={!disabled}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={[styles.contentContainer, bounces && props.contentStyle]}
        onScrollBeginDrag={({ nativeEvent }) => {
          startIndex.current = nativeEvent.contentOffset.x;
        }}
        onScrollEndDrag={({ nativeEvent }) => endDrag(nativeEvent)}
      >
        <View style={[{ width }, bounces && isSwiped && styles.pushed]}>{children}</View>
        {!disabled && (
          <Touchable
            role="button"
            testID={props.automationID}
            style={[styles.button, props.swipeStyle]}
            // The keyboard uncovers it, too, and leaves the row as it was.
            onFocus={() => slide(openOffset)}
            onBlur={() => slide(0)}
            onPress={remove}
          >
            <Text style={[styles.label, props.swipeLabelStyle]}>
              {props.swipeLabel ?? tr.string(trKeys.Bag.REMOVE)}
            </Text>
          </Touchable>
        )}
        {!bounces && !disabled && <View style={styles.filler} />}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  contentContainer: { flexGrow: 1 },
  pushed: { marginLeft: -swipeDeleteWidthPlusMargin },
  button: { width: 80, marginLeft: 8, alignItems: 'center', justifyContent: 'center', backgroundColor: palette.red },
  label: { ...typography.header4, color: palette.white, textAlign: 'center' },
  filler: { width: 200 },
});
