import {
  Fragment,
  type ReactNode,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { translationKeys, useTr } from '@/i18n';
import {
  Pressable,
  SafeAreaView,
  ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { pictures } from '../pictures';
import { TextButton } from '../TextButton';
import { SearchBar, type SearchBarHandle, type SearchBarProps } from './SearchBar';
import { addToHistory, clearHistory, getHistory, highlightStr, type SearchItem } from './searchHistory';

export type SearchScreenHandle = {
  getHistory(): Promise<SearchItem[]>;
  addToHistory(item: SearchItem): Promise<SearchItem[]>;
  clearHistory(): Promise<void>;
  loadHistoryToState(): Promise<void>;
};

export type SearchScreenProps<Item extends SearchItem = SearchItem> = RowProps<Item> &
  HistoryHeaderProps & {
    ref?: Ref<SearchScreenHandle>;
    /** If undefined, the screen shows earlier searches instead. */
    results?: Item[];
    onInputChange?: (text: string) => void;
    onInputSubmit?: (text: string) => void;
    onClose?: () => void;
    searchBarProps?: SearchBarProps;
    searchBarShouldFocus?: boolean;
    renderContentUnderSearchBar?: () => ReactNode;
    renderResultsHeader?: () => ReactNode;
    /** Renders content below the earlier searches. Called only while `results` is undefined. */
    renderNoResults?: () => ReactNode;
    style?: StyleProp<ViewStyle>;
    searchBarContainerStyle?: StyleProp<ViewStyle>;
    searchResultsScrollViewStyle?: StyleProp<ViewStyle>;
  };

type RowProps<Item> = {
  /**
   * Called when a result or an earlier search is pressed. For an earlier search, `item` is the copy from the search
   * history, which may be outdated.
   */
  onResultPress?: (item: Item) => void;
  renderResultItem?: (item: Item, index: number, typed: string) => ReactNode;
  itemStyle?: StyleProp<ViewStyle>;
  itemTextStyle?: StyleProp<TextStyle>;
};

type HistoryHeaderProps = {
  recentTitle?: string;
  recentTitleWrap?: StyleProp<ViewStyle>;
  recentTitleStyle?: StyleProp<TextStyle>;
  clearButtonText?: string;
  clearButtonWrap?: StyleProp<ViewStyle>;
  clearButtonStyle?: StyleProp<TextStyle>;
};

const warnHistoryError = (error: unknown) => console.warn('Search history not available', error);

/** A search field, and below it the results or, if there are none yet, earlier searches. */
export function SearchScreen<Item extends SearchItem>({ ref, results, ...props }: SearchScreenProps<Item>) {
  const { searchBarShouldFocus = true, onResultPress } = props;
  const searchBar = useRef<SearchBarHandle>(null);
  const [history, setHistory] = useState<SearchItem[]>([]);
  const [inputValue, setInputValue] = useState('');

  const load = async () => setHistory(await getHistory());
  const add = async (item: SearchItem) => {
    const next = await addToHistory(item);
    setHistory(next);
    return next;
  };
  const clear = async () => {
    await clearHistory();
    setHistory([]);
  };
  useImperativeHandle(ref, () => ({
    getHistory,
    addToHistory: add,
    clearHistory: clear,
    loadHistoryToState: load,
  }));

  const open = useEffectEvent(() => {
    if (searchBarShouldFocus) searchBar.current?.focusInput();
    load().catch(warnHistoryError);
  });
  useEffect(() => open(), []);

  const rows = (items: SearchItem[]) =>
    items.map((item, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two items may have the same title, and rows have no state
      <Fragment key={at}>
        {props.renderResultItem ? (
          props.renderResultItem(item as Item, at, inputValue)
        ) : (
          <Row
            title={item.title ?? ''}
            typed={inputValue}
            onPress={() => {
              add(item).catch(warnHistoryError);
              onResultPress?.(item as Item);
            }}
            style={props.itemStyle}
            textStyle={props.itemTextStyle}
          />
        )}
      </Fragment>
    ));

  return (
    <SafeAreaView style={[styles.screen, props.style]}>
      <View style={[styles.bar, props.searchBarContainerStyle]}>
        <SearchBar
          ref={searchBar}
          onCancel={props.onClose}
          onChange={(text) => {
            setInputValue(text);
            props.onInputChange?.(text);
          }}
          onSubmit={(text) => {
            add({ title: text, query: text } as SearchItem).catch(warnHistoryError);
            props.onInputSubmit?.(text);
          }}
          showSearchIcon
          searchIcon={pictures.search}
          cancelButtonAlwaysVisible
          {...props.searchBarProps}
        />
      </View>
      {props.renderContentUnderSearchBar?.()}
      {(!results || results.length > 0) && (
        <ScrollView
          keyboardDismissMode="on-drag"
          keyboardShouldPersistTaps="handled"
          style={props.searchResultsScrollViewStyle}
        >
          {results ? (
            <>
              {props.renderResultsHeader?.()}
              {rows(results)}
            </>
          ) : (
            <>
              {history.length > 0 && <HistoryHeader {...props} onClear={() => clear().catch(warnHistoryError)} />}
              {rows(history)}
              {props.renderNoResults?.()}
            </>
          )}
        </ScrollView>
      )}
    </SafeAreaView>
  );
}

function HistoryHeader({
  recentTitle,
  clearButtonText,
  onClear,
  ...looks
}: HistoryHeaderProps & { onClear: () => void }) {
  const tr = useTr();
  const { recentSearches, actions } = translationKeys.keel.search;
  return (
    <View style={[styles.header, looks.recentTitleWrap]}>
      <Text role="heading" style={[styles.recent, looks.recentTitleStyle]}>
        {recentTitle ?? `${tr.string(recentSearches)}:`}
      </Text>
      <TextButton
        label={tr.string(actions.clear.accessibility)}
        text={clearButtonText ?? tr.string(actions.clear.actionBtn)}
        onPress={onClear}
        style={looks.clearButtonWrap}
        textStyle={looks.clearButtonStyle}
      />
    </View>
  );
}

type SearchRowProps = {
  title: string;
  typed: string;
  onPress: () => void;
  style: StyleProp<ViewStyle>;
  textStyle: StyleProp<TextStyle>;
};

const Row = ({ title, typed, onPress, style, textStyle }: SearchRowProps) => (
  <Pressable
    accessibilityLabel={`Search ${title}`}
    accessibilityRole="button"
    onPress={onPress}
    style={({ pressed }) => [styles.row, style, pressed && styles.pressed]}
  >
    <Text style={textStyle}>
      {highlightStr(title, typed).map(({ text, isHighlighted }, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the pieces have no other id
        <Text key={at} style={isHighlighted && styles.highlighted}>
          {text}
        </Text>
      ))}
    </Text>
  </Pressable>
);

const bottomBorderStyle = { borderBottomWidth: 1, borderBottomColor: '#eee' };
const styles = StyleSheet.create({
  screen: { flex: 1 },
  bar: { padding: 10, ...bottomBorderStyle },
  header: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    padding: 15,
    paddingBottom: 10,
    ...bottomBorderStyle,
  },
  recent: { fontSize: 12, color: '#999' },
  row: { padding: 15, ...bottomBorderStyle },
  pressed: { backgroundColor: '#f8f8f8' },
  highlighted: { fontWeight: 'bold' },
});
