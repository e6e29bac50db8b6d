import sum from 'lodash/sum';
import { type ComponentRef, useRef } from 'react';
import { FlatList, type FlatListProps, ScrollView, StyleSheet, View, type ViewStyle } from '@/platform/ui';
import { resolveDimensions } from '../styles/dimensions';
import { generateSpacingStyles, omitStyleProps } from '../styles/generators';
import type { DimensionProps, SpacingProps } from '../styles/props';
import { type ResolvedTheme, useTheme } from '../theme/ThemeProvider';
import type { FeedMedia } from './FeedCard';
import { FeedItem, type FeedItemRecord } from './FeedItem';
import { FeedItemType, feedItemKeyExtractor } from './feedModel';

type ListProps = Omit<FlatListProps<FeedItemRecord>, 'children' | 'data' | 'keyExtractor' | 'renderItem'>;

type Props = ListProps &
  DimensionProps &
  SpacingProps & {
    /** The default is "FlatList", which draws only the items near the visible area. Long feeds need it. */
    as?: 'FlatList' | 'ScrollView' | 'View';
    data: readonly FeedItemRecord[];
    height?: DimensionProps['h'];
    itemGap?: number;
    itemHeight?: DimensionProps['h'];
    itemWidth?: DimensionProps['w'];
    mediaProps?: FeedMedia;
    /** A press on an item scrolls to the next one. */
    tapToNext?: boolean;
    width?: DimensionProps['w'];
  };

export const getStyle = (theme: ResolvedTheme, props: Omit<Props, 'data'>): { container: ViewStyle } => ({
  container: {
    ...resolveDimensions(props),
    ...generateSpacingStyles(props, theme.spacing),
    ...StyleSheet.flatten(props.style),
    ...(props.as === 'View' && StyleSheet.flatten(props.contentContainerStyle)),
  },
});

/** These items get their height from the feed, not from their content. */
const fixedHeightItems: string[] = [FeedItemType.CARD, FeedItemType.PAGE, FeedItemType.CAROUSEL];

/** Shows the items from the content service below each other. */
export function Feed({ data, itemGap = 0, itemHeight, itemWidth, mediaProps, tapToNext, ...props }: Props) {
  const { theme } = useTheme();
  const list = useRef<ComponentRef<typeof FlatList>>(null);
  const scroll = useRef<ComponentRef<typeof ScrollView>>(null);
  const heights = useRef<number[]>([]);
  const { as, pagingEnabled = true, ...rest } = props;
  const { container } = getStyle(theme, props);
  const others = omitStyleProps(rest, 'height', 'width');
  const [w, h] = [itemWidth ?? props.w ?? props.width, itemHeight ?? props.h ?? props.height];
  // If all items have the same height, their positions are calculated, because browsers cannot measure them in a paged
  // list. Blocks have no fixed height: it depends on their content.
  const isEven = typeof h === 'number' && data.every(({ feedItemType }) => fixedHeightItems.includes(feedItemType));
  const length = isEven ? h + itemGap : 0;

  function show(index: number) {
    if (index >= data.length) return;
    list.current?.scrollToIndex({ index, animated: true });
    scroll.current?.scrollTo({ y: sum(heights.current.slice(0, index)), animated: true });
  }

  const renderItem = (item: FeedItemRecord, index: number) => (
    <FeedItem
      {...item}
      {...(mediaProps && { mediaProps })}
      {...(tapToNext && { onFeedItemPress: () => show(index + 1) })}
      w={w}
      h={h}
      mb={itemGap}
      index={index}
      isFirstItem={index === 0}
      isLastItem={index === data.length - 1}
    />
  );

  if (as === 'ScrollView' || as === 'View') {
    const items = data.map((item, index) => (
      <View
        key={feedItemKeyExtractor(item, index)}
        onLayout={({ nativeEvent }) => {
          heights.current[index] = nativeEvent.layout.height;
        }}
      >
        {renderItem(item, index)}
      </View>
    ));
    if (as === 'View')
      return (
        <View {...others} style={container}>
          {items}
        </View>
      );
    return (
      <ScrollView ref={scroll} {...others} pagingEnabled={pagingEnabled} style={container}>
        {items}
      </ScrollView>
    );
  }
  return (
    <FlatList
      ref={list}
      // `scrollToIndex` fails if the item was not drawn yet, because its position is unknown. Scrolling towards the
      // item draws it.
      onScrollToIndexFailed={({ averageItemLength, index }) =>
        list.current?.scrollToOffset({ offset: averageItemLength * index, animated: true })
      }
      {...(isEven && { getItemLayout: (_: unknown, index: number) => ({ length, offset: length * index, index }) })}
      {...others}
      data={data}
      renderItem={({ item, index }) => renderItem(item, index)}
      keyExtractor={feedItemKeyExtractor}
      pagingEnabled={pagingEnabled}
      style={container}
    />
  );
}
