import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { didAppearListener } from '@/core/navigation';
import { ScrollView, type ScrollViewInstance, type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';
import { getBoxMargin, PickerItem } from './PickerItem';

export type PickerOption<Value> = { label: string; value?: Value; disabled?: boolean };

type Props<Value> = {
  items: PickerOption<Value>[];
  value?: Value;
  onChange?: (value: Value, name?: string) => void;
  name?: string;
  /** Names the row for screen readers, for example "Size". */
  title?: string;
  style?: StyleProp<ViewStyle>;
  itemWidth?: number;
  hideDisabledItem?: boolean;
  /** Sold-out items cannot be selected. By default they can, although they are struck through. */
  doNotSelectDisabled?: boolean;
  automationIds?: { pickerContainerId?: string; pickerOptionValueId?: (position: number) => string };
  renderRightCTA?: () => ReactNode;
};

const defaultItemWidth = 44;
/**
 * Space before the first box, in points. The row itself reaches the edges of the screen, so that a box that is scrolled
 * away stays partly visible.
 */
const firstBoxMargin = 24;

export function HorizontalPicker<Value extends string | number>(props: Props<Value>) {
  const { items, value, onChange, name, style, hideDisabledItem, doNotSelectDisabled, automationIds } = props;
  const itemWidth = props.itemWidth || defaultItemWidth;
  const scroll = useRef<ScrollViewInstance>(null);
  const [totalWidth, setTotalWidth] = useState(0);
  const offset = useRef(0);

  /**
   * Scrolls to the selected box only if it is not visible yet. Otherwise the boxes would move under the shopper's
   * finger, and those before the selected box could disappear.
   */
  const showChosen = useEffectEvent(() => {
    const position = Math.max(
      items.findIndex((item) => item.value === value),
      0,
    );
    const pitch = itemWidth + getBoxMargin(doNotSelectDisabled);
    const start = firstBoxMargin + pitch * position;
    const isInView = start >= offset.current && start + itemWidth <= offset.current + totalWidth;
    if (!totalWidth || isInView) return;
    // Scrolls far enough to show the box after the selected one, too. Cuts the first visible box in half, so that
    // shoppers notice that there are more.
    const cut = firstBoxMargin + itemWidth / 2;
    const end = firstBoxMargin + pitch * Math.min(position + 1, items.length - 1) + itemWidth;
    const x = start < offset.current ? itemWidth * position : cut + pitch * Math.ceil((end - totalWidth - cut) / pitch);
    scroll.current?.scrollTo({ x, y: 0, animated: true });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls only after a new choice, not after each render
  useEffect(() => showChosen(), [value, totalWidth]);

  useEffect(() => {
    const sub = didAppearListener(() => scroll.current?.flashScrollIndicators());
    return () => sub.remove();
  }, []);

  return (
    <View role="radiogroup" aria-label={props.title} style={style}>
      <ScrollView
        ref={scroll}
        horizontal
        snapToInterval={itemWidth}
        decelerationRate="fast"
        style={styles.scroll}
        contentContainerStyle={styles.items}
        testID={automationIds?.pickerContainerId}
        onLayout={({ nativeEvent }) => setTotalWidth(nativeEvent.layout.width)}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => {
          offset.current = nativeEvent.contentOffset.x;
        }}
      >
        {items.map(
          (item, position) =>
            !(item.disabled && hideDisabledItem) && (
              <PickerItem
                key={String(item.value)}
                label={item.label}
                active={item.value !== undefined && item.value === value}
                disabled={item.disabled}
                itemWidth={itemWidth}
                testID={automationIds?.pickerOptionValueId?.(position)}
                doNotSelectDisabled={doNotSelectDisabled}
                onPress={() => {
                  if (item.value === undefined || (item.disabled && doNotSelectDisabled)) return;
                  onChange?.(item.value, name);
                }}
              />
            ),
        )}
        {props.renderRightCTA?.()}
        <View style={{ width: Math.max(totalWidth - firstBoxMargin, 0) % itemWidth }} />
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({ scroll: { minHeight: 54, flexGrow: 0 }, items: { paddingLeft: firstBoxMargin } });
