import type { ReactNode } from 'react';
import { Grid, type GridProps } from '@/framework/Grid';
import { type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';

/** Space between the centre of the grid and a tile. */
const tileMargin = 5;

/** Returns the width of a tile in a window of this width. */
export const getTileWidth = (windowWidth: number) => windowWidth / 2 - tileMargin;

type Props<Item> = Omit<GridProps<Item>, 'columns' | 'renderItem'> & {
  /** `column` is 0 or 1. */
  renderItem: (item: Item, column: number) => ReactNode;
  keyExtractor?: (item: Item, column: number) => string;
  viewStyle?: StyleProp<ViewStyle>;
};

export function TwoColumnsGrid<Item>({ renderItem, keyExtractor, viewStyle, ...grid }: Props<Item>) {
  return (
    <Grid<Item>
      {...grid}
      columns={2}
      renderItem={({ item, index: column }) => (
        <View
          key={keyExtractor?.(item, column)}
          style={[styles.cell, column === 0 ? styles.left : styles.right, viewStyle]}
        >
          {renderItem(item, column)}
        </View>
      )}
    />
  );
}

export const TwoColumnGridStyles = StyleSheet.create({
  cell: { flex: 1 },
  left: { marginRight: tileMargin },
  right: { marginLeft: tileMargin },
});

const styles = TwoColumnGridStyles;
