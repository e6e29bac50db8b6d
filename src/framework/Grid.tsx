import chunk from 'lodash/chunk';
import { type ComponentProps, type ComponentType, type ReactElement, type ReactNode, useState } from 'react';
import {
  Animated,
  FlatList,
  type ListRenderItemInfo,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';

type ListProps = ComponentProps<typeof FlatList<unknown[]>>;
type Separators = ListRenderItemInfo<unknown>['separators'];
type ListPart = ComponentType | ReactElement;

type CellProps<Item> = {
  columns?: number;
  /** `index` is the position within the row, not within `data`. */
  renderItem?: (cell: { item: Item; index: number; separators: Separators }) => ReactNode;
  /** Draws a banner below a row. The first row is number 1. */
  renderBanner?: (row: number) => ReactNode;
  showRowSeparators?: boolean;
  showColumnSeparators?: boolean;
  rowSeparatorStyle?: StyleProp<ViewStyle>;
  columnSeparatorStyle?: StyleProp<ViewStyle>;
};

type BackToTopProps = {
  backToTopContainerStyle?: StyleProp<ViewStyle>;
  backToTopButtonStyle?: StyleProp<ViewStyle>;
  backToTopTextStyle?: StyleProp<TextStyle>;
  backToTopText?: string;
  renderBackToTopButton?: (scrollToTop: () => void) => ReactNode;
};

export type GridProps<Item> = CellProps<Item> &
  BackToTopProps & {
    data?: readonly Item[];
    renderHeader?: ListPart;
    renderFooter?: ListPart;
    renderEmpty?: ListPart;
    style?: StyleProp<ViewStyle>;
    gridContainerStyle?: StyleProp<ViewStyle>;
    /** Props for the `FlatList`. They override those that the grid sets. */
    listViewProps?: Partial<ListProps>;
    onViewableItemsChanged?: ListProps['onViewableItemsChanged'];
    showBackToTop?: boolean;
    backToTopShowAtHeight?: number;
  };

const noItems: never[] = [];

const getItemKey = (item: unknown) => {
  const { key, id } = (item ?? {}) as { key?: string | number; id?: string | number };
  return key ?? id;
};

const getRowKey = (row: readonly unknown[], at: number) =>
  row
    .map(getItemKey)
    .filter((key) => key !== undefined)
    .join(',') || String(at);

/**
 * Splits the items into rows. Unchanged rows are returned as the same arrays, so that only changed rows are redrawn.
 */
function splitIntoRows<Item>(items: readonly Item[], columns: number, previousRows: readonly Item[][] = []): Item[][] {
  return chunk(items, columns).map((row, at) => {
    const before = previousRows[at];
    return before?.length === row.length && row.every((item, place) => item === before[place]) ? before : row;
  });
}

/** Shows items in columns. Only rows near the visible area are drawn. */
export function Grid<Item>({ data = noItems, columns = 2, showBackToTop = false, ...props }: GridProps<Item>) {
  const [list, setList] = useState<{ scrollToOffset: (to: { offset: number }) => void } | null>(null);
  const [isFarDown, setIsFarDown] = useState(false);
  const [opacity] = useState(() => new Animated.Value(0));
  const [cut, setCut] = useState(() => ({ data, columns, rows: splitIntoRows(data, columns) }));
  if (cut.data !== data || cut.columns !== columns) {
    setCut({ data, columns, rows: splitIntoRows(data, columns, cut.columns === columns ? cut.rows : []) });
  }

  const watch = (offset: number) => {
    const threshold = props.backToTopShowAtHeight ?? 100;
    if (offset === threshold || offset > threshold === isFarDown) return;
    setIsFarDown(!isFarDown);
    if (isFarDown) opacity.setValue(0);
    else Animated.timing(opacity, { toValue: 1, useNativeDriver: true }).start();
  };

  const { renderItem, renderBanner, showRowSeparators, showColumnSeparators } = props;
  const { rowSeparatorStyle, columnSeparatorStyle } = props;
  // No separator is drawn below the last row. In a grid without separators, `lastRow` is always -1, so that adding rows
  // does not redraw the existing ones.
  const lastRow = showRowSeparators ? cut.rows.length - 1 : -1;
  return (
    <View style={[styles.container, props.gridContainerStyle]}>
      <FlatList<Item[]>
        ref={setList}
        data={cut.rows}
        keyExtractor={getRowKey}
        ListHeaderComponent={props.renderHeader}
        ListFooterComponent={props.renderFooter}
        ListEmptyComponent={props.renderEmpty}
        onViewableItemsChanged={
          props.onViewableItemsChanged as ComponentProps<typeof FlatList<Item[]>>['onViewableItemsChanged']
        }
        onScroll={showBackToTop ? ({ nativeEvent }) => watch(nativeEvent.contentOffset.y) : undefined}
        scrollEventThrottle={16}
        renderItem={({ item: row, index: place, separators }) => (
          <Row
            row={row}
            place={place}
            separators={separators}
            columns={columns}
            renderItem={renderItem}
            renderBanner={renderBanner}
            showRowSeparators={place < lastRow}
            showColumnSeparators={showColumnSeparators}
            rowSeparatorStyle={rowSeparatorStyle}
            columnSeparatorStyle={columnSeparatorStyle}
          />
        )}
        style={props.style}
        {...(props.listViewProps as object)}
      />
      {showBackToTop && isFarDown && (
        <BackToTop {...props} opacity={opacity} scrollToTop={() => list?.scrollToOffset({ offset: 0 })} />
      )}
    </View>
  );
}

type RowProps<Item> = CellProps<Item> & { row: Item[]; place: number; columns: number; separators: Separators };

// Props are destructured one by one: a rest object would be new on each render, and all cells would be redrawn.
function Row<Item>({
  row,
  place,
  columns,
  separators,
  renderItem,
  renderBanner,
  showRowSeparators,
  showColumnSeparators,
  rowSeparatorStyle,
  columnSeparatorStyle,
}: RowProps<Item>) {
  const width = `${Math.floor(10000 / columns) / 100}%` as const;
  return (
    <>
      <View style={styles.row}>
        {row.map((item, index) => (
          <View key={getItemKey(item) ?? index} style={[styles.item, { width }]}>
            <View style={styles.itemRow}>
              {renderItem?.({ item, index, separators })}
              {showRowSeparators && <View testID="row-line" style={[styles.rowSeparator, rowSeparatorStyle]} />}
            </View>
            {showColumnSeparators && (index + 1) % columns !== 0 && (
              <View testID="column-line" style={[styles.columnSeparator, columnSeparatorStyle]} />
            )}
          </View>
        ))}
      </View>
      {renderBanner?.(place + 1)}
    </>
  );
}

function BackToTop({
  opacity,
  scrollToTop,
  ...props
}: BackToTopProps & { opacity: Animated.Value; scrollToTop: () => void }) {
  return (
    <Animated.View style={[styles.scrollTopButtonContainer, { opacity }, props.backToTopContainerStyle]}>
      {props.renderBackToTopButton?.(scrollToTop) ?? (
        <TouchableOpacity
          role="button"
          onPress={scrollToTop}
          style={[styles.scrollTopButton, props.backToTopButtonStyle]}
        >
          <Text style={props.backToTopTextStyle}>{props.backToTopText || 'Top'}</Text>
        </TouchableOpacity>
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  container: { flex: 1 },
  row: { width: '100%', flexDirection: 'row', flexWrap: 'nowrap' },
  item: { flexDirection: 'row', flexWrap: 'nowrap' },
  itemRow: { flex: 1, flexDirection: 'column', justifyContent: 'space-between' },
  rowSeparator: { width: '100%', height: 1, backgroundColor: '#8E8E8E' },
  columnSeparator: { width: 1, height: '100%', backgroundColor: '#8E8E8E' },
  scrollTopButtonContainer: { position: 'absolute', bottom: 30, right: 30, zIndex: 200 },
  scrollTopButton: { padding: 10, backgroundColor: '#eee' },
});
