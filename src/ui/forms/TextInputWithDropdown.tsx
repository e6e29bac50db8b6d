import type { ReactNode } from 'react';
import type { Drawing } from '@/design/resources';
import { palette } from '@/design/theme';
import { type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { TextInputWithLabel, type TextInputWithLabelProps } from './TextInputWithLabel';

type Props<Item> = TextInputWithLabelProps & {
  items: readonly Item[];
  maxItems?: number;
  itemRender: (item: Item, index: number) => ReactNode;
  modalContainerStyle?: StyleProp<ViewStyle>;
};

/** A text input with suggestions in a list below it. */
export function TextInputWithDropdown<Item>({
  items,
  maxItems,
  itemRender,
  modalContainerStyle,
  ...input
}: Props<Item>) {
  return (
    <View>
      <TextInputWithLabel {...input} />
      {items.length > 0 && Boolean(input.value) && (
        <View style={[styles.list, modalContainerStyle]}>{items.slice(0, maxItems || undefined).map(itemRender)}</View>
      )}
    </View>
  );
}

type ItemProps<Item> = {
  listData: Item;
  renderListItem: (item: Item) => ReactNode;
  onPress: (item: Item) => unknown;
  listIcon?: Drawing;
  index: number;
};

export const DropdownItem = <Item,>({
  listData,
  renderListItem,
  onPress,
  listIcon: ListIcon,
  index,
}: ItemProps<Item>) => (
  <Touchable
    role="button"
    testID={format(automation.id.ShippingAddressScreen.AddressList, { index })}
    style={styles.item}
    onPress={() => onPress(listData)}
  >
    {ListIcon && <ListIcon aria-hidden />}
    <View style={styles.text}>{renderListItem(listData)}</View>
  </Touchable>
);

const styles = StyleSheet.create({
  list: { marginTop: 10, borderWidth: 1, borderColor: palette.outlinedGrey, backgroundColor: palette.white },
  item: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  text: { flex: 1 },
});
