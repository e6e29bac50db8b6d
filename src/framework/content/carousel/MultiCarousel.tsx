import { type ReactNode, type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { translationKeys, useTr } from '@/i18n';
import { device } from '@/platform/device';
import {
  Animated,
  Easing,
  FlatList,
  type FlatListInstance,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Arrow } from './Arrow';
import { PageIndicator } from './PageIndicator';
import { getPageAtOffset, getPageLayout, shouldTurnPage } from './paging';

/** `animated` defaults to true. */
type MoveOptions = { animated?: boolean };
export type MultiCarouselHandle = {
  goTo(index: number, options?: MoveOptions): void;
  goToNext(options?: MoveOptions): void;
  goToPrev(options?: MoveOptions): void;
};

export type MultiCarouselProps<Item> = {
  items: readonly Item[];
  /** If this function changes, the content fades in again. */
  renderItem: (item: Item, index: number) => ReactNode;
  keyExtractor?: (item: Item, index: number) => string;
  /**
   * Called after every re-render with the same `renderItem`. It should call `fadeIn` if the visible item has changed.
   */
  itemUpdated?: (before: Item | undefined, item: Item | undefined, index: number, fadeIn: () => void) => void;
  ref?: Ref<MultiCarouselHandle>;
  /** With 2.5, for example, half of the third item is visible at the edge. */
  itemsPerPage?: number;
  /**
   * The width of the visible part of the next page, in pixels. With `centerMode`, the same width of the previous page
   * is visible, too.
   */
  peekSize?: number;
  centerMode?: boolean;
  onSlideChange?: (change: { currentIndex: number; nextIndex: number }) => void;
  showArrow?: boolean;
  /** Has no effect in this carousel. It is accepted because other carousels of the library have this prop. */
  nextArrowOnBlur?: boolean;
  renderPageIndicator?: (currentIndex: number, itemsCount: number) => ReactNode;
  pageIndicatorStyle?: StyleProp<ViewStyle>;
  dotStyle?: StyleProp<ViewStyle>;
  dotActiveStyle?: StyleProp<ViewStyle>;
  prevArrowContainerStyle?: StyleProp<ViewStyle>;
  prevArrowStyle?: StyleProp<ViewStyle>;
  nextArrowContainerStyle?: StyleProp<ViewStyle>;
  nextArrowStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  itemStyle?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
};

function getItemKey(item: unknown, index: number) {
  const { key, id } = (item ?? {}) as { key?: unknown; id?: unknown };
  return String(key ?? id ?? index);
}

/** A horizontal list that scrolls by whole pages. */
export function MultiCarousel<Item>({ ref, items, renderItem, itemUpdated, ...props }: MultiCarouselProps<Item>) {
  const { itemsPerPage, peekSize = 0, centerMode = false, onSlideChange } = props;
  const tr = useTr();
  const list = useRef<FlatListInstance>(null);
  const dragStart = useRef(0);
  const before = useRef<{ items: readonly Item[]; renderItem: typeof renderItem }>(undefined);
  const [currentIndex, setCurrentIndex] = useState(0);
  const [containerWidth, setContainerWidth] = useState(0);
  const [opacity] = useState(() => new Animated.Value(itemUpdated ? 0 : 1));

  const { itemWidth, pageWidth, pageCount } = getPageLayout(items.length, {
    containerWidth,
    itemsPerPage,
    peekSize,
    centerMode,
  });
  const lastPage = Math.max(0, pageCount - 1);
  if (currentIndex > lastPage) setCurrentIndex(lastPage);

  useEffect(() => {
    if (!Number.isInteger(peekSize * 2))
      console.error(`MultiCarousel: (peekSize * 2) must be an integer but got (${peekSize} * 2)`);
  }, [peekSize]);

  useEffect(() => {
    const fadeIn = (easing?: (value: number) => number) => {
      opacity.setValue(0);
      Animated.timing(opacity, { toValue: 1, easing, useNativeDriver: true }).start();
    };
    const last = before.current;
    before.current = { items, renderItem };
    if (!last) {
      if (itemUpdated) fadeIn(Easing.in(Easing.cubic));
    } else if (last.renderItem !== renderItem) fadeIn();
    else itemUpdated?.(last.items[currentIndex], items[currentIndex], currentIndex, () => fadeIn());
  });

  // Rotating the phone changes the page width, so the list must scroll to the current page again.
  const stayOnPage = useEffectEvent((pageWidth: number) => {
    if (currentIndex > 0) list.current?.scrollToOffset({ offset: currentIndex * pageWidth, animated: false });
  });
  useEffect(() => stayOnPage(pageWidth), [pageWidth]);

  const goTo = (index: number, { animated = true }: MoveOptions = {}) => {
    list.current?.scrollToOffset({ offset: index * pageWidth, animated });
    if (index !== currentIndex) onSlideChange?.({ currentIndex, nextIndex: index });
    setCurrentIndex(index);
  };
  const goToNext = (options?: MoveOptions) => goTo(Math.min(currentIndex + 1, lastPage), options);
  const goToPrev = (options?: MoveOptions) => goTo(Math.max(currentIndex - 1, 0), options);
  useImperativeHandle(ref, () => ({ goTo, goToNext, goToPrev }));

  /**
   * For Android: when the finger lifts, turns the page if the drag was long or fast enough, and otherwise moves the
   * list back.
   */
  const release = ({ contentOffset, velocity }: NativeScrollEvent) => {
    const moved = contentOffset.x - dragStart.current;
    const speed = velocity?.x ?? 0;
    if (shouldTurnPage(moved, -speed)) goToNext();
    else if (shouldTurnPage(-moved, speed)) goToPrev();
    else goTo(currentIndex);
  };
  /** For iOS and browsers, where the list snaps to a page by itself: only stores which page the list has reached. */
  const rest = ({ contentOffset }: NativeScrollEvent) => {
    const nextIndex = getPageAtOffset(contentOffset.x, pageWidth, pageCount);
    setCurrentIndex(nextIndex);
    onSlideChange?.({ currentIndex, nextIndex });
  };
  const scrolling =
    device.os === 'android'
      ? {
          onScrollBeginDrag: ({ nativeEvent }: { nativeEvent: NativeScrollEvent }) => {
            dragStart.current = nativeEvent.contentOffset.x;
          },
          onScrollEndDrag: ({ nativeEvent }: { nativeEvent: NativeScrollEvent }) => release(nativeEvent),
        }
      : { onMomentumScrollEnd: ({ nativeEvent }: { nativeEvent: NativeScrollEvent }) => rest(nativeEvent) };

  const measure = ({ nativeEvent }: LayoutChangeEvent) => setContainerWidth(nativeEvent.layout.width);
  const itemStyle = [{ width: itemWidth }, props.itemStyle];
  const [first] = items;
  if (first === undefined) return null;
  if (items.length === 1)
    return (
      <View onLayout={measure} style={[styles.single, props.style]}>
        <View style={itemStyle}>{renderItem(first, 0)}</View>
      </View>
    );
  const { multiCarousel } = translationKeys.keel;
  return (
    <Animated.View style={[styles.container, props.style, { opacity }]}>
      <FlatList<Item>
        ref={list}
        horizontal
        data={items}
        extraData={renderItem}
        keyExtractor={props.keyExtractor ?? getItemKey}
        renderItem={({ item, index }) => <View style={itemStyle}>{renderItem(item, index)}</View>}
        decelerationRate={0}
        snapToInterval={pageWidth}
        snapToAlignment="start"
        showsHorizontalScrollIndicator={false}
        // Lets the first and the last page be centred, too.
        contentContainerStyle={[centerMode && { paddingHorizontal: peekSize }, props.contentContainerStyle]}
        onLayout={measure}
        {...scrolling}
      />
      {props.renderPageIndicator ? (
        props.renderPageIndicator(currentIndex, items.length)
      ) : (
        <PageIndicator
          currentIndex={currentIndex}
          itemsCount={pageCount}
          style={props.pageIndicatorStyle}
          dotStyle={props.dotStyle}
          dotActiveStyle={props.dotActiveStyle}
        />
      )}
      {props.showArrow && currentIndex > 0 && (
        <Arrow
          to="previous"
          label={tr.string(multiCarousel.prevBtn)}
          onPress={() => goToPrev()}
          style={[styles.arrow, props.prevArrowContainerStyle]}
          chevronStyle={props.prevArrowStyle}
        />
      )}
      {props.showArrow && currentIndex < lastPage && (
        <Arrow
          to="next"
          label={tr.string(multiCarousel.nextBtn)}
          onPress={() => goToNext()}
          style={[styles.arrow, props.nextArrowContainerStyle]}
          chevronStyle={props.nextArrowStyle}
        />
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  single: { alignItems: 'center' },
  container: { overflow: 'hidden' },
  arrow: { top: '50%', marginTop: -15 },
});
