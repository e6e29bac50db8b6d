import { type ComponentProps, type ReactNode, useState } from 'react';
import { pdpEnhancementsEnabled } from '@/core/featureFlags';
import { isMerak } from '@/env';
import { FlatList, type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { ExtendedFlatList } from '@/ui/video';
import { VellsPageIndicator } from './VellsPageIndicator';

export type Slide = { url?: string } | string;

type Props<Item extends Slide> = {
  items: readonly Item[];
  renderItem: (item: Item, position: number) => ReactNode;
  /** The screen around the carousel. Videos play only if it is set. */
  componentId?: string;
  /** Defaults to the window's width. */
  imageWidth?: number;
  itemStyle?: StyleProp<ViewStyle>;
  onPDP?: boolean;
  /** The name is misspelt, but it is the established name, so don't correct it. */
  isPageIndicatorOerlay?: boolean;
  onSlideChange?: (change: { currentIndex: number; nextIndex: number }) => void;
};

const getSlideUrl = (item: Slide) => (typeof item === 'string' ? undefined : item.url);

/** A carousel whose pages snap into place, with a dot for each page. */
export function MultiCarouselNoAnimation<Item extends Slide>({
  items,
  renderItem,
  componentId,
  imageWidth,
  itemStyle,
  onPDP = false,
  isPageIndicatorOerlay = false,
  onSlideChange,
}: Props<Item>) {
  const window = useWindowDimensions();
  const width = imageWidth ?? window.width;
  const hasEnhancements = useAppSelector(pdpEnhancementsEnabled);
  const [position, setPosition] = useState(0);
  const currentIndex = Math.max(0, Math.min(position, items.length - 1));
  const id = automation.id.ProductDisplay.ProductImage;

  const list: ComponentProps<typeof FlatList<Item>> = {
    testID: id,
    data: items,
    horizontal: true,
    // In browsers, the Tab key reaches a product tile through its link. With -1, it does not also stop at the tile's
    // carousel.
    tabIndex: onPDP ? undefined : -1,
    decelerationRate: 0,
    snapToAlignment: 'start',
    snapToOffsets: items.map((_, at) => (at + 1) * width),
    showsHorizontalScrollIndicator: false,
    scrollEventThrottle: 16,
    // Pages are drawn only when needed, because long lists contain many carousels.
    initialNumToRender: 1,
    windowSize: onPDP ? 3 : 1,
    keyExtractor: (item, at) => getSlideUrl(item) || String(at),
    getItemLayout: (_, index) => ({ length: width, offset: index * width, index }),
    renderItem: ({ item, index }) => (
      <View testID={id} style={[{ width }, itemStyle]}>
        {renderItem(item, index)}
      </View>
    ),
    onScroll({ nativeEvent: { contentOffset, contentSize } }) {
      const nextIndex = Math.round((contentOffset.x * items.length) / contentSize.width) || 0;
      if (nextIndex === currentIndex) return;
      setPosition(nextIndex);
      onSlideChange?.({ currentIndex, nextIndex });
    },
  };

  return (
    <>
      {componentId ? <ExtendedFlatList {...list} componentId={componentId} /> : <FlatList {...list} />}
      {typeof items[0] !== 'string' && (
        <VellsPageIndicator
          currentIndex={currentIndex}
          items={items}
          showStroke={onPDP}
          style={[
            onPDP ? [styles.pageIndicatorPDP, isMerak && styles.pageIndicatorMERAK] : styles.pageIndicatorPLP,
            isPageIndicatorOerlay && styles.pageIndicatorOverlay,
            onPDP && hasEnhancements && [styles.pageIndicatorV2Bottom, styles.buttonDropShadowV2],
          ]}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  pageIndicatorPDP: { padding: 16 },
  pageIndicatorMERAK: { marginVertical: 15 },
  pageIndicatorPLP: { padding: 16 },
  // Lets taps through to the picture.
  pageIndicatorOverlay: { position: 'absolute', bottom: 0, pointerEvents: 'none' },
  pageIndicatorV2Bottom: { bottom: 25 },
  buttonDropShadowV2: { boxShadow: '0 2px 0.5px rgba(0, 0, 0, 0.25)' },
});
