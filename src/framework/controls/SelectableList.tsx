import { type ReactNode, useState } from 'react';
import { translationKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import { Button } from '../Button';
import { SelectableRow, type SelectableRowProps } from '../SelectableRow';

type Id = string | number;
type Item = { id?: Id; title: string };

type Props<Choice extends Item> = {
  items: Choice[];
  selectedId?: Id;
  onChange?: (item: Choice) => void;
  /** If set, `onChange` is called only after the apply button was pressed. A function renders a custom apply button. */
  applyButton?: true | ((apply: () => void, pending: Choice | undefined) => ReactNode);
  applyButtonText?: string;
  applyButtonStyle?: StyleProp<ViewStyle>;
  applyDisabledStyle?: StyleProp<ViewStyle>;
  applyButtonTextStyle?: StyleProp<TextStyle>;
  selectableRow?: SelectableRowProps;
  style?: StyleProp<ViewStyle>;
};

/**
 * Items are compared by id, because the caller may create new objects on each render. An item without an id equals only
 * itself.
 */
const isSameItem = (item: Item, other?: Item) => item === other || (item.id !== undefined && item.id === other?.id);

/** A list in which one row can be selected. */
export function SelectableList<Choice extends Item>({
  items,
  selectedId,
  onChange,
  applyButton,
  ...props
}: Props<Choice>) {
  const tr = useTr();
  const [pending, setPending] = useState(() =>
    selectedId ? items.findLast(({ id }) => id === selectedId) : undefined,
  );
  const marked = applyButton && pending ? pending : { id: selectedId, title: '' };
  const apply = () => pending && onChange?.(pending);
  return (
    <View style={[styles.list, props.style]}>
      {items.map((item, at) => (
        <SelectableRow
          key={item.id || at}
          title={item.title}
          selected={isSameItem(item, marked)}
          onPress={() => (applyButton ? setPending(item) : onChange?.(item))}
          {...props.selectableRow}
        />
      ))}
      {applyButton === true ? (
        <Button
          title={props.applyButtonText ?? tr.string(translationKeys.keel.button.apply)}
          onPress={apply}
          style={[styles.apply, props.applyButtonStyle, !pending && [styles.dimmed, props.applyDisabledStyle]]}
          titleStyle={[styles.applyText, props.applyButtonTextStyle]}
        />
      ) : (
        applyButton?.(apply, pending)
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  apply: { position: 'absolute', bottom: 15, left: 20, right: 20, zIndex: 1, paddingVertical: 17 },
  dimmed: { opacity: 0.5 },
  applyText: { fontSize: 18, lineHeight: 21, letterSpacing: 1, textAlign: 'center' },
});
