import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { didAppearListener } from '@/core/navigation';
import { ScrollView, type ScrollViewInstance, type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';
import { boxDistance, PickerItem } from './PickerItem';

export type PickerChoice<Value> = { label: string; value?: Value; disabled?: boolean };

type Props<Value> = {
  items: PickerChoice<Value>[];
  value?: Value;
  onChange?: (value: Value, name?: string) => void;
  name?: string;
  /** What is chosen here. */
  title?: string;
  style?: StyleProp<ViewStyle>;
  itemWidth?: number;
  hideDisabledItem?: boolean;
  /** Else what is sold out can still be chosen, struck through. */
  doNotSelectDisabled?: boolean;
  automationIds?: { pickerContainerId?: string; pickerOptionValueId?: (position: number) => string };
  renderRightCTA?: () => ReactNode;
};

const defaultItemWidth = 44;
/** The row goes from edge to edge of the screen, so that what was scrolled away still shows a piece of itself. */
const inset = 24;

/** One row of boxes, of which one is chosen. */
export function HorizontalPicker<Value extends string | number>(props: Props<Value>) {
  const { items, value, onChange, name, style, hideDisabledItem, doNotSelectDisabled, automationIds } = props;
  const itemWidth = props.itemWidth || defaultItemWidth;
  const scroll = useRef<ScrollViewInstance>(null);
  const [totalWidth, setTotalWidth] = useState(0);
  const offset = useRef(0);

  /** What can be seen stays where it is, or the row would hide the sizes before it, and move below the finger. */
  const showChosen = useEffectEvent(() => {
    const position = Math.max(
      items.findIndex((item) => item.value === value),
      0,
    );
    const pitch = itemWidth + boxDistance(doNotSelectDisabled);
    const start = inset + pitch * position;
    const isInView = start >= offset.current && start + itemWidth <= offset.current + totalWidth;
    if (!totalWidth || isInView) return;
    // With the next one in view, and the edge through the middle of one before it: nobody overlooks that there are more.
    const cut = inset + itemWidth / 2;
    const end = inset + pitch * Math.min(position + 1, items.length - 1) + itemWidth;
    const x = start < offset.current ? itemWidth * position : cut + pitch * Math.ceil((end - totalWidth - cut) / pitch);
    scroll.current?.scrollTo({ x, y: 0, animated: true });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new choice is scrolled to, a redrawn list is left alone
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
        <View style={{ width: Math.max(totalWidth - inset, 0) % itemWidth }} />
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({ scroll: { minHeight: 54, flexGrow: 0 }, items: { paddingLeft: inset } });
