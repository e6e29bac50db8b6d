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

/** Minimum length of a swipe on an iPhone, in points. */
const swipeDeleteDetectionWidth = 64;
const swipeDeleteWidthPlusMargin = 88;
/** On Android and in browsers, the row scrolls to this offset to show the delete button. */
const openOffset = 102;

type Props = {
  children: ReactNode;
  /**
   * Called after a swipe on an iPhone. The caller must then toggle `isSwiped`, which opens or closes the row. On
   * Android and in browsers, the row opens and closes by itself.
   */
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

/** A row that slides aside to show a red delete button. */
export function SwipeableRow({ children, onSwipe, onDelete, isSwiped, disabled = false, ...props }: Props) {
  const tr = useTr();
  const scroller = useRef<ScrollViewInstance>(null);
  const startIndex = useRef(0);
  const [width, setWidth] = useState<number>();
  // iPhone users close the row by pulling it beyond its start. Browsers do not scroll that far, so in browsers the row
  // behaves as on Android.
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

  /**
   * Closes the row again, because the shopper may have cancelled the deletion. On an iPhone, the caller closes the row
   * through `isSwiped`.
   */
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
            // On Android and in browsers, keyboard focus also reveals the button. The row closes again when the focus
            // leaves.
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
