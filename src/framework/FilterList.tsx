import type { ComponentProps, ReactNode } from 'react';
import { translationKeys, useTr } from '@/i18n';
import { FlatList, type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import { Accordion } from './Accordion';
import { SelectableRow, type SelectableRowProps } from './SelectableRow';
import {
  type FilterItem,
  type FilterValue,
  getSelectedTitles,
  type Selection,
  selectValue,
  useSelection,
} from './selection';
import { TextButton } from './TextButton';

type Props = {
  items: FilterItem[];
  selectedItems?: Selection;
  singleFilterIds?: string[];
  onApply: (selection: Selection) => void;
  onReset: () => void;
  renderFilterTitle?: (item: FilterItem, selected: string[]) => ReactNode;
  renderFilterItemValue?: (item: FilterItem, value: FilterValue, select: () => void, isSelected: boolean) => ReactNode;
  selectableRowProps?: SelectableRowProps;
  accordionProps?: ComponentProps<typeof Accordion>;
  resetText?: string;
  applyText?: string;
  style?: StyleProp<ViewStyle>;
  itemStyle?: StyleProp<ViewStyle>;
  itemTextStyle?: StyleProp<TextStyle>;
  buttonContainerStyle?: StyleProp<ViewStyle>;
  resetButtonStyle?: StyleProp<ViewStyle>;
  resetButtonTextStyle?: StyleProp<TextStyle>;
  applyButtonStyle?: StyleProp<ViewStyle>;
  applyButtonTextStyle?: StyleProp<TextStyle>;
};

const texts = translationKeys.keel.filterListDefaults;

/** Shows all filters on one page, each as a section that expands. */
export function FilterList({ items, singleFilterIds, onApply, onReset, ...props }: Props) {
  const tr = useTr();
  const [selection, setSelection] = useSelection(props.selectedItems);

  const title = (item: FilterItem) =>
    props.renderFilterTitle?.(item, selection[item.id] ?? []) || (
      <View style={[styles.item, props.itemStyle]}>
        <Text style={[styles.name, props.itemTextStyle]}>{item.title}</Text>
        <Text numberOfLines={1} ellipsizeMode="tail" style={styles.chosen}>
          {getSelectedTitles(item, selection).join(', ')}
        </Text>
      </View>
    );

  const value = (item: FilterItem, entry: FilterValue) => {
    const isSelected = selection[item.id]?.includes(entry.value) ?? false;
    const select = () => setSelection(selectValue(selection, item.id, entry.value, singleFilterIds));
    return props.renderFilterItemValue ? (
      props.renderFilterItemValue(item, entry, select, isSelected)
    ) : (
      <SelectableRow title={entry.title} selected={isSelected} onPress={select} {...props.selectableRowProps} />
    );
  };

  return (
    <View style={[styles.panel, props.style]}>
      <FlatList
        data={items}
        extraData={selection}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <Accordion
            title={title(item)}
            content={item.values?.map((entry) => <View key={entry.value}>{value(item, entry)}</View>)}
            {...props.accordionProps}
          />
        )}
      />
      <View style={[styles.buttons, props.buttonContainerStyle]}>
        <TextButton
          label={tr.string(texts.reset)}
          text={props.resetText}
          onPress={() => {
            setSelection({});
            onReset();
          }}
          style={[styles.button, props.resetButtonStyle]}
          textStyle={props.resetButtonTextStyle}
        />
        <TextButton
          label={tr.string(texts.apply)}
          text={props.applyText}
          onPress={() => onApply(selection)}
          style={[styles.button, props.applyButtonStyle]}
          textStyle={props.applyButtonTextStyle}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1 },
  item: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  name: { fontSize: 15, fontWeight: 'bold' },
  chosen: { flex: 1, marginHorizontal: 10, fontSize: 13, color: '#707070', textAlign: 'right' },
  buttons: { flexDirection: 'row', paddingRight: 10 },
  button: {
    flex: 1,
    minHeight: 40,
    marginLeft: 10,
    marginVertical: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#eee',
  },
});
