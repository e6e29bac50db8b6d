import { useEffect, useEffectEvent, useRef } from 'react';
import {
  FlatList,
  type FlatListInstance,
  keyboardPressProps,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  type ViewStyle,
} from '@/platform/ui';

export type Option<Value> = { label: string; value: Value; disabled?: boolean };

export type SelectorListLooks = {
  itemHeight?: number;
  itemStyle?: StyleProp<ViewStyle>;
  itemTextStyle?: StyleProp<TextStyle>;
  selectedItemStyle?: StyleProp<ViewStyle>;
  selectedItemTextStyle?: StyleProp<TextStyle>;
  disabledItemStyle?: StyleProp<ViewStyle>;
};

type Props<Value> = SelectorListLooks & {
  items: Option<Value>[];
  selectedValue?: Value;
  /** Returns the press handler for an option. */
  onSelectChange: (value: Value) => () => void;
};

/**
 * Returns the row to scroll to when the list opens: the selected row, but at most the third-last one. If the result is
 * negative, the list does not scroll.
 */
export const getRowToScrollTo = (count: number, selected: number) => Math.min(selected, count - 3);

export function SelectorList<Value extends string | number>({ items, selectedValue, ...props }: Props<Value>) {
  const { itemHeight = 50, onSelectChange } = props;
  const list = useRef<FlatListInstance>(null);
  const scrollToSelected = useEffectEvent(() => {
    const selected = items.findIndex(({ value }) => value === selectedValue);
    const index = getRowToScrollTo(items.length, selected);
    if (index >= 0) list.current?.scrollToIndex({ index, animated: true });
  });
  useEffect(() => {
    const frame = requestAnimationFrame(() => scrollToSelected());
    return () => cancelAnimationFrame(frame);
  }, []);
  return (
    <FlatList
      ref={list}
      data={items}
      extraData={selectedValue}
      keyExtractor={({ value }) => String(value)}
      getItemLayout={(_, index) => ({ length: itemHeight, offset: itemHeight * index, index })}
      style={styles.list}
      renderItem={({ item: { label, value, disabled = false } }) => {
        const isSelected = value === selectedValue;
        const choose = onSelectChange(value);
        return (
          <Pressable
            role="radio"
            aria-checked={isSelected}
            disabled={disabled}
            onPress={choose}
            {...keyboardPressProps(disabled ? undefined : choose)}
            style={({ pressed }) => [
              styles.item,
              { height: itemHeight },
              props.itemStyle,
              isSelected && [styles.selected, props.selectedItemStyle],
              disabled && [styles.disabled, props.disabledItemStyle],
              pressed && styles.pressed,
            ]}
          >
            <Text
              style={[
                styles.text,
                props.itemTextStyle,
                isSelected && [styles.selectedText, props.selectedItemTextStyle],
              ]}
            >
              {label}
            </Text>
          </Pressable>
        );
      }}
    />
  );
}

const styles = StyleSheet.create({
  list: { maxHeight: 300, flexGrow: 0, backgroundColor: 'white' },
  item: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: '#CDCDCD' },
  selected: { borderLeftWidth: 2, borderLeftColor: 'black' },
  disabled: { opacity: 0.5 },
  pressed: { backgroundColor: '#D0D0D0' },
  text: { paddingHorizontal: 10, paddingVertical: 15 },
  selectedText: { fontWeight: '600' },
});
