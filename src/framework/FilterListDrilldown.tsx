import { type ReactNode, useState } from 'react';
import { translationKeys, useTr } from '@/i18n';
import {
  FlatList,
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { pictures } from './pictures';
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

type ButtonPressOptions = { isButtonPress: true };
type Row<Item> = { item: Item; index?: number };
/**
 * Renders a part of the list. The caller's own render function receives this function as `draw`. To get the standard
 * look, it must call `draw` with `isBuiltIn`, because otherwise `draw` calls the caller's function again.
 */
type Renderer<Argument> = (argument: Argument, isBuiltIn?: boolean) => ReactNode;
type ValueRenderer = (item: FilterItem, isBuiltIn?: boolean) => (row: Row<FilterValue>) => ReactNode;

type Props = {
  items: FilterItem[];
  selectedItems?: Selection;
  singleFilterIds?: string[];
  /** Calls `onApply` after every selection, and not only when the shopper presses the apply button. */
  applyOnSelect?: boolean;
  onApply: (selection: Selection, options?: ButtonPressOptions) => void;
  onReset: (options: ButtonPressOptions) => void;
  onClose?: () => void;
  renderFilterItem?: (
    item: FilterItem,
    index: number,
    selected: string[],
    open: () => void,
    draw: Renderer<Row<FilterItem>>,
  ) => ReactNode;
  renderFilterItemValue?: (
    item: FilterItem,
    index: number,
    value: FilterValue,
    select: () => void,
    isSelected: boolean,
    draw: ValueRenderer,
  ) => ReactNode;
  renderSecondLevel?: (item: FilterItem, back: () => void, draw: Renderer<FilterItem>) => ReactNode;
  selectableRowProps?: SelectableRowProps;
  showSelectedCount?: boolean;
  showUnselected?: boolean;
  /** The ids of filters that never get `itemTextSelectedStyle` and `selectedValueStyle`. */
  ignoreActiveStyleIds?: string[];
  floatingReset?: boolean;
  secondLevelTitle?: string;
  secondLevelShowClose?: boolean;
  secondLevelShowApply?: boolean;
  refineText?: string;
  applyText?: string;
  resetText?: string;
  closeIcon?: ImageSourcePropType;
  style?: StyleProp<ViewStyle>;
  filterHeader?: StyleProp<ViewStyle>;
  filterTitleStyle?: StyleProp<TextStyle>;
  itemStyle?: StyleProp<ViewStyle>;
  itemTextStyle?: StyleProp<TextStyle>;
  itemTextSelectedStyle?: StyleProp<TextStyle>;
  selectedValueStyle?: StyleProp<TextStyle>;
  resetButtonStyle?: StyleProp<ViewStyle>;
  resetButtonTextStyle?: StyleProp<TextStyle>;
  applyButtonStyle?: StyleProp<ViewStyle>;
  applyButtonTextStyle?: StyleProp<TextStyle>;
  closeButtonStyle?: StyleProp<ViewStyle>;
  closeButtonImageStyle?: StyleProp<ImageStyle>;
  secondLevelHeaderStyle?: StyleProp<ViewStyle>;
  secondLevelTitleStyle?: StyleProp<TextStyle>;
  optionsFooterStyles?: StyleProp<ViewStyle>;
};

const texts = translationKeys.keel.filterListDefaults;
const refineTitleKey = translationKeys.keel.sort.actions.refine.actionBtn;
const buttonPressOptions: ButtonPressOptions = { isButtonPress: true };

/** Lists the filters. Pressing a filter opens a second level with its values. */
export function FilterListDrilldown({ items, onApply, onReset, onClose, ignoreActiveStyleIds = [], ...props }: Props) {
  const tr = useTr();
  const [selection, setSelection] = useSelection(props.selectedItems);
  const [openId, setOpenId] = useState<string>();
  const openItem = items.find(({ id }) => id === openId);
  // If the open filter disappears from `items` and comes back later, it must not reopen by itself.
  if (openId !== undefined && !openItem) setOpenId(undefined);
  const back = () => setOpenId(undefined);
  const hasSelection = Object.keys(selection).length > 0;

  const reset = (style: StyleProp<ViewStyle>, textStyle?: StyleProp<TextStyle>) => (
    <TextButton
      label={tr.string(texts.clearAll)}
      text={props.resetText}
      onPress={() => {
        setSelection({});
        onReset(buttonPressOptions);
      }}
      style={[style, props.resetButtonStyle]}
      textStyle={[textStyle, props.resetButtonTextStyle]}
    />
  );
  const apply = (label: string, style: StyleProp<ViewStyle>, textStyle?: StyleProp<TextStyle>) => (
    <TextButton
      label={label}
      text={props.applyText}
      onPress={() => onApply(selection, buttonPressOptions)}
      style={[style, props.applyButtonStyle]}
      textStyle={[textStyle, props.applyButtonTextStyle]}
    />
  );
  const floatingApply = () => apply(tr.string(texts.apply), styles.floatingApply, styles.floatingApplyText);
  const close = () => (
    <TouchableOpacity
      accessibilityLabel={tr.string(texts.done)}
      accessibilityRole="button"
      onPress={onClose}
      style={[styles.right, props.closeButtonStyle]}
    >
      <Image source={props.closeIcon ?? pictures.clear} style={[styles.closeIcon, props.closeButtonImageStyle]} />
    </TouchableOpacity>
  );
  const footer = <View style={[styles.footer, props.optionsFooterStyles]} />;

  const drawItem: Renderer<Row<FilterItem>> = ({ item, index = 0 }, isBuiltIn) => {
    const open = () => setOpenId(item.id);
    if (props.renderFilterItem && !isBuiltIn)
      return props.renderFilterItem(item, index, selection[item.id] ?? [], open, drawItem);
    const titles = getSelectedTitles(item, selection);
    const isActive = titles.length > 0;
    const isMarked = !ignoreActiveStyleIds.includes(item.id);
    return (
      <TouchableOpacity
        accessibilityHint={tr.string(texts.hintToggle)}
        accessibilityLabel={item.title}
        accessibilityRole="button"
        onPress={open}
        style={[styles.item, props.itemStyle]}
      >
        <View>
          <Text
            style={[
              styles.name,
              isActive && styles.activeName,
              props.itemTextStyle,
              isActive && isMarked && props.itemTextSelectedStyle,
            ]}
          >
            {item.title}
            {isActive && props.showSelectedCount !== false && ` (${titles.length})`}
          </Text>
          {(isActive || props.showUnselected !== false) && (
            <Text numberOfLines={1} ellipsizeMode="tail" style={[styles.chosen, isMarked && props.selectedValueStyle]}>
              {titles.join(', ') || tr.string(texts.all)}
            </Text>
          )}
        </View>
        <View style={[styles.chevron, styles.forward]} />
      </TouchableOpacity>
    );
  };

  const drawValue: ValueRenderer =
    (item, isBuiltIn) =>
    ({ item: entry, index = 0 }) => {
      const isSelected = selection[item.id]?.includes(entry.value) ?? false;
      const select = () => {
        const next = selectValue(selection, item.id, entry.value, props.singleFilterIds);
        setSelection(next);
        if (props.applyOnSelect) onApply(next);
      };
      if (props.renderFilterItemValue && !isBuiltIn)
        return props.renderFilterItemValue(item, index, entry, select, isSelected, drawValue);
      return <SelectableRow title={entry.title} selected={isSelected} onPress={select} {...props.selectableRowProps} />;
    };

  const drawSecondLevel: Renderer<FilterItem> = (item, isBuiltIn) => {
    if (props.renderSecondLevel && !isBuiltIn) return props.renderSecondLevel(item, back, drawSecondLevel);
    const drawRow = drawValue(item);
    return (
      <View style={styles.level}>
        <TouchableOpacity
          accessibilityHint={tr.string(texts.hintBack)}
          accessibilityLabel={item.title}
          accessibilityRole="button"
          onPress={back}
          style={[styles.header, styles.secondHeader, props.secondLevelHeaderStyle]}
        >
          <View style={[styles.chevron, styles.backward]} />
          <Text style={[styles.secondTitle, props.secondLevelTitleStyle]}>{props.secondLevelTitle || item.title}</Text>
          {onClose && props.secondLevelShowClose && close()}
        </TouchableOpacity>
        <FlatList
          data={item.values}
          extraData={selection}
          keyExtractor={(_, index) => String(index)}
          renderItem={(row) => <>{drawRow(row)}</>}
          ListFooterComponent={props.secondLevelShowApply ? footer : undefined}
        />
        {props.secondLevelShowApply && floatingApply()}
      </View>
    );
  };

  return (
    <View style={[styles.level, props.style]}>
      <View style={[styles.level, openItem && styles.hidden]}>
        <View style={[styles.header, props.filterHeader]}>
          {!props.floatingReset && hasSelection && reset(styles.left)}
          <Text style={[styles.title, props.filterTitleStyle]}>{props.refineText || tr.string(refineTitleKey)}</Text>
          {onClose ? close() : apply(tr.string(texts.done), styles.right)}
        </View>
        <FlatList
          data={items}
          extraData={selection}
          keyExtractor={({ id }) => id}
          renderItem={(row) => <>{drawItem(row)}</>}
          ListFooterComponent={onClose ? footer : undefined}
        />
        {onClose && floatingApply()}
        {props.floatingReset &&
          hasSelection &&
          reset([styles.floatingReset, { bottom: onClose ? 80 : 15 }], styles.floatingResetText)}
      </View>
      {openItem && drawSecondLevel(openItem)}
    </View>
  );
}

const headerButtonStyle = { position: 'absolute', top: 0, bottom: 0, justifyContent: 'center' } as const;
const floatingButtonStyle = { position: 'absolute', left: 20, right: 20, alignItems: 'center' } as const;
const styles = StyleSheet.create({
  level: { flex: 1 },
  hidden: { display: 'none' },
  header: {
    minHeight: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: '#aaa',
  },
  secondHeader: { paddingHorizontal: 10 },
  title: { fontSize: 20 },
  secondTitle: { fontWeight: 'bold' },
  left: { ...headerButtonStyle, left: 15 },
  right: { ...headerButtonStyle, right: 15 },
  closeIcon: { width: 16, height: 16 },
  item: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: 15,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: '#ccc',
  },
  name: { fontSize: 15, fontWeight: 'bold' },
  activeName: { fontWeight: '800' },
  chosen: { marginTop: 3, maxWidth: 300, fontSize: 13, color: '#707070' },
  chevron: { width: 14, height: 14, borderLeftWidth: 1, borderBottomWidth: 1, borderColor: '#555' },
  forward: { transform: [{ rotate: '-135deg' }] },
  backward: { position: 'absolute', left: 15, transform: [{ rotate: '45deg' }] },
  footer: { height: 100 },
  floatingApply: { ...floatingButtonStyle, bottom: 15, paddingVertical: 17, backgroundColor: '#333132' },
  floatingApplyText: { color: 'white' },
  floatingReset: {
    ...floatingButtonStyle,
    paddingVertical: 16,
    borderWidth: 1,
    borderColor: '#565555',
    backgroundColor: 'white',
  },
  floatingResetText: { color: '#333132' },
});
