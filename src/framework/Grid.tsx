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

type Separators = ListRenderItemInfo<unknown>['separators'];

type Props<Item> = {
  data?: readonly Item[];
  columns?: number;
  /** The index is the place within the row. */
  renderItem?: (cell: { item: Item; index: number; separators: Separators }) => ReactNode;
  showRowSeparators?: boolean;
  rowSeparatorStyle?: StyleProp<ViewStyle>;
  showColumnSeparators?: boolean;
  columnSeparatorStyle?: StyleProp<ViewStyle>;
  renderHeader?: ComponentType | ReactElement;
  renderFooter?: ComponentType | ReactElement;
  style?: StyleProp<ViewStyle>;
  gridContainerStyle?: StyleProp<ViewStyle>;
  /** Laid over the list's settings last. */
  listViewProps?: Partial<ComponentProps<typeof FlatList<Item[]>>>;
  showBackToTop?: boolean;
  backToTopShowAtHeight?: number;
  backToTopText?: string;
  renderBackToTopButton?: (scrollToTop: () => void) => ReactNode;
  backToTopContainerStyle?: StyleProp<ViewStyle>;
  backToTopButtonStyle?: StyleProp<ViewStyle>;
  backToTopTextStyle?: StyleProp<TextStyle>;
};

const keyOf = (item: unknown) => {
  const { key, id } = (item ?? {}) as { key?: string | number; id?: string | number };
  return key ?? id;
};

export function Grid<Item>({ data = [], columns = 2, showBackToTop = false, ...props }: Props<Item>) {
  const [list, setList] = useState<{ scrollToOffset: (to: { offset: number }) => void } | null>(null);
  const [isFarDown, setIsFarDown] = useState(false);
  const [opacity] = useState(() => new Animated.Value(0));
  const rows = chunk(data, columns);
  const width = `${Math.floor(10000 / columns) / 100}%` as const;

  const watch = (offset: number) => {
    const threshold = props.backToTopShowAtHeight ?? 100;
    if (offset === threshold || offset > threshold === isFarDown) return;
    setIsFarDown(!isFarDown);
    Animated.timing(opacity, { toValue: isFarDown ? 0 : 1, useNativeDriver: true }).start();
  };
  const scrollToTop = () => list?.scrollToOffset({ offset: 0 });

  return (
    <View style={[styles.container, props.gridContainerStyle]}>
      <FlatList
        ref={setList}
        data={rows}
        keyExtractor={(row, at) =>
          row
            .map(keyOf)
            .filter((key) => key !== undefined)
            .join(',') || String(at)
        }
        ListHeaderComponent={props.renderHeader}
        ListFooterComponent={props.renderFooter}
        onScroll={showBackToTop ? ({ nativeEvent }) => watch(nativeEvent.contentOffset.y) : undefined}
        scrollEventThrottle={16}
        renderItem={({ item: row, index: place, separators }) => (
          <View style={styles.row}>
            {row.map((item, index) => (
              <View key={keyOf(item) ?? index} style={[styles.row, { width }]}>
                <View style={styles.cell}>
                  {props.renderItem?.({ item, index, separators })}
                  {props.showRowSeparators && place < rows.length - 1 && (
                    <View testID="row-line" style={[styles.rowLine, props.rowSeparatorStyle]} />
                  )}
                </View>
                {props.showColumnSeparators && (index + 1) % columns !== 0 && (
                  <View testID="column-line" style={[styles.columnLine, props.columnSeparatorStyle]} />
                )}
              </View>
            ))}
          </View>
        )}
        style={props.style}
        {...props.listViewProps}
      />
      {showBackToTop && isFarDown && (
        <Animated.View style={[styles.backToTop, { opacity }, props.backToTopContainerStyle]}>
          {props.renderBackToTopButton?.(scrollToTop) ?? (
            <TouchableOpacity
              accessibilityRole="button"
              onPress={scrollToTop}
              style={[styles.button, props.backToTopButtonStyle]}
            >
              <Text style={props.backToTopTextStyle}>{props.backToTopText || 'Top'}</Text>
            </TouchableOpacity>
          )}
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  container: { flexGrow: 1, flexShrink: 1, flexBasis: 'auto' },
  row: { flexDirection: 'row', flexWrap: 'nowrap' },
  cell: { flex: 1, justifyContent: 'space-between' },
  rowLine: { width: '100%', height: 1, backgroundColor: '#8E8E8E' },
  columnLine: { width: 1, height: '100%', backgroundColor: '#8E8E8E' },
  backToTop: { position: 'absolute', bottom: 30, right: 30, zIndex: 200 },
  button: { padding: 10, backgroundColor: '#eee' },
});
