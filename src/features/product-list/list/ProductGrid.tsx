import { type ReactElement, useState } from 'react';
import { palette } from '@/design/theme';
import { StyleSheet, View } from '@/platform/ui';
import type { ProductTile } from '@/records/product';
import { TwoColumnsGrid } from '@/ui/products';
import { ProductListItem } from './ProductListItem';
import type { ShoppingContext } from './types';

type GridProps = {
  /** If this value changes, the list starts at the top again. */
  listKey: string;
  products: ProductTile[];
  componentId: string;
  context: ShoppingContext;
  bar: ReactElement;
  banner?: ReactElement;
  /**
   * If true, the filter bar stands above the grid. If false, it scrolls with the grid at first, and floats above the
   * products after scrolling.
   */
  isBarFixed: boolean;
  onEndReached: () => void;
};

const renderingOptions = {
  keyboardShouldPersistTaps: 'handled',
  initialNumToRender: 4,
  maxToRenderPerBatch: 4,
  windowSize: 7,
  onEndReachedThreshold: 0.75,
} as const;

export function ProductGrid({
  listKey,
  products,
  componentId,
  context,
  bar,
  banner,
  isBarFixed,
  onEndReached,
}: GridProps) {
  const [isScrolled, setIsScrolled] = useState(false);
  const [barHeight, setBarHeight] = useState(0);
  return (
    <View style={styles.screen}>
      {isBarFixed && bar}
      <View style={styles.screen}>
        <TwoColumnsGrid
          key={listKey}
          data={products}
          keyExtractor={({ code }) => code}
          renderItem={(product) => <ProductListItem product={product} componentId={componentId} context={context} />}
          renderHeader={
            <>
              {banner}
              {!isBarFixed && (
                // Keeps the height of the bar while the bar floats, so that the products do not jump.
                <View
                  style={isScrolled && { height: barHeight }}
                  onLayout={({ nativeEvent }) => setBarHeight(nativeEvent.layout.height)}
                >
                  {!isScrolled && bar}
                </View>
              )}
            </>
          }
          onViewableItemsChanged={({ viewableItems, changed }) => {
            setIsScrolled((viewableItems[1]?.index ?? 0) > 1);
            // `onEndReached` is called only once while the list stays near its end. If the next page could not be
            // loaded, scrolling back to the last row requests it again.
            const lastRow = Math.ceil(products.length / 2) - 1;
            if (changed.some(({ index, isViewable }) => isViewable && index === lastRow)) onEndReached();
          }}
          listViewProps={{ ...renderingOptions, onEndReached }}
        />
        {!isBarFixed && isScrolled && <View style={styles.floating}>{bar}</View>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  floating: { position: 'absolute', top: 0, left: 0, right: 0, paddingTop: 4, backgroundColor: palette.white },
});
