import { useEffect, useEffectEvent, useState } from 'react';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Picker, StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Icon, Touchable } from '@/ui/controls';

/** `selectedItem` and `onItemChange` use whole items, never the result of `valueExtractor`. */
export type Choice<Item> = {
  items: readonly Item[];
  selectedItem?: Item | '';
  keyExtractor(item: Item): string;
  labelExtractor(item: Item): string;
  valueExtractor(item: Item): string | number;
  /** Called with an empty string if the choice is cleared. */
  onItemChange(item: Item | '', position: number): void;
};

/** Display mode of Android's native picker. */
export type PickerMode = 'dialog' | 'dropdown';

export type CustomPickerProps<Item> = Choice<Item> & {
  /** Shows a bar above the picker, with arrows to the previous and next item and a button that closes the picker. */
  withOptions?: boolean;
  optionTitle?: string;
  mode?: PickerMode;
  onSelect?(item: Item): void;
  languageOverride?: string;
};

/** Returns the index of the selected item, or 0 if there is none. */
function getSelectedIndex<Item>({ items, selectedItem, valueExtractor }: Choice<Item>) {
  if (!selectedItem) return 0;
  const value = valueExtractor(selectedItem);
  return Math.max(
    items.findIndex((item) => valueExtractor(item) === value),
    0,
  );
}

export function CustomPicker<Item>({
  withOptions = false,
  optionTitle,
  mode = 'dialog',
  onSelect,
  languageOverride: locale,
  dismiss,
  ...choice
}: CustomPickerProps<Item> & { dismiss(result: { completed: true }): void }) {
  const tr = useTr();
  const { items, selectedItem, keyExtractor, labelExtractor, valueExtractor, onItemChange } = choice;
  const selectedIndex = getSelectedIndex(choice);
  const [previousIndex, setPreviousIndex] = useState(selectedIndex);
  const [position, setPosition] = useState(selectedIndex);
  // The picker keeps its own selection until the caller passes another one.
  if (selectedIndex !== previousIndex) {
    setPreviousIndex(selectedIndex);
    setPosition(selectedIndex);
  }

  const change = (next: number) => {
    const item = items[next];
    if (item === undefined) return;
    setPosition(next);
    onItemChange(item, next);
  };
  // The native picker always shows an item as selected. If nothing is selected yet, it shows the first item, so
  // `onItemChange` is called with that item.
  const chooseFirst = useEffectEvent(() => {
    if (!selectedItem) change(0);
  });
  useEffect(() => chooseFirst(), []);

  const current = items[position];
  const { PREVIOUS_ITEM, NEXT_ITEM } = trKeys.ImageAltText;
  const { BackButton, DoneButton, ForwardButton } = automation.id.PickerHeader;
  const arrows = [
    { id: BackButton, label: PREVIOUS_ITEM, to: position - 1, turn: styles.back },
    { id: ForwardButton, label: NEXT_ITEM, to: position + 1, turn: undefined },
  ];
  const confirm = () => {
    dismiss({ completed: true });
    if (current !== undefined) onSelect?.(current);
  };
  return (
    <View>
      {withOptions && (
        <View style={styles.header}>
          {arrows.map(({ id, label, to, turn }) => (
            <Icon
              key={id}
              SvgIcon={SvgRes.Arrow}
              accessibilityLabel={tr.string(label, { locale })}
              automationId={id}
              disabled={!items[to]}
              style={[turn, !items[to] && styles.off]}
              onDebouncedPress={() => change(to)}
            />
          ))}
          <Text numberOfLines={1} style={styles.title}>
            {optionTitle}
          </Text>
          <Touchable role="button" testID={DoneButton} style={styles.done} onPress={confirm}>
            <Text style={typography.metaBold}>{tr.string(trKeys.Common.DONE, { locale })}</Text>
          </Touchable>
        </View>
      )}
      <Picker
        {...autoFocusProps}
        aria-label={optionTitle}
        mode={mode}
        style={styles.picker}
        selectedValue={current === undefined ? undefined : valueExtractor(current)}
        onValueChange={(_value, next) => change(next)}
      >
        {items.map((item) => (
          <Picker.Item key={keyExtractor(item)} label={labelExtractor(item)} value={valueExtractor(item)} />
        ))}
      </Picker>
    </View>
  );
}

/** In the browser, the keyboard focus moves to the picker when it opens. */
const autoFocusProps = { autoFocus: true };

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    width: '100%',
    minHeight: 40,
    backgroundColor: palette.lightGrey,
  },
  back: { transform: [{ rotate: '180deg' }] },
  off: { opacity: 0.4 },
  title: { ...typography.metaBold, flex: 1, textAlign: 'center', fontSize: 17, lineHeight: 22, letterSpacing: -0.41 },
  done: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 25 },
  picker: { minHeight: 44, marginHorizontal: 24, marginVertical: 12 },
});
