import { feedItemKeyExtractor } from '@/design/lapis/feed/feedModel';
import { palette } from '@/design/theme';
import { ErrorBoundary } from '@/platform/navigation/ErrorBoundary';
import { StyleSheet, useWindowDimensions, View } from '@/platform/ui';
import { chainActionCreators, requestResult, useAppDispatch, useAppSelector } from '@/store';
import { FailureNotice, Loadable, Spinner } from '@/ui/controls';
import { ExtendedFlatList } from '@/ui/video';
import type { FeedItem } from '../content/feedItems';
import { BrazeFeedCard } from './BrazeFeedCard';
import { FeedCard } from './FeedCard';
import { FeedCarousel } from './FeedCarousel';
import { type CarouselLoader, useCarouselLoader } from './useCarouselLoader';
import { useDeepLinks } from './useDeepLinks';
import { useFeed } from './useFeed';

/** The height of a card, as a share of the screen's height. The top of the next card stays visible below it. */
const cardHeightRatio = 0.825;

/** The feed of the Discover tab: tall pictures and videos about everything new. */
export function DiscoverPage({ componentId }: { componentId: string }) {
  const dispatch = useAppDispatch();
  const { width, height } = useWindowDimensions();
  const items = useFeed();
  const carousels = useCarouselLoader(componentId);
  const request = useAppSelector((state) => requestResult(state, 'cms', 'fetchDiscoverDetail'));
  const load = () =>
    chainActionCreators()
      .cms.fetchDiscover(dispatch)
      .catch(() => {});
  useDeepLinks();

  if (!items?.length)
    return (
      <View style={styles.waiting}>
        <Loadable request={request} onRetry={load}>
          {items ? <FailureNotice onRetry={load} /> : <Spinner />}
        </Loadable>
      </View>
    );
  const size = { width, height: Math.floor(height * cardHeightRatio) };
  return (
    <ExtendedFlatList
      componentId={componentId}
      data={items}
      extraData={carousels.products}
      keyExtractor={feedItemKeyExtractor}
      renderItem={({ item, index }) => (
        <ErrorBoundary isHiddenOnError>
          <DiscoverItem componentId={componentId} item={item} index={index} size={size} carousels={carousels} />
          {item.feedItemType !== 'carousel' && index < items.length - 1 && <View style={styles.gap} />}
        </ErrorBoundary>
      )}
      initialNumToRender={2}
      windowSize={5}
      removeClippedSubviews
      scrollEventThrottle={8}
      testID="discover-feed"
      style={styles.feed}
    />
  );
}

type ItemProps = {
  componentId: string;
  item: FeedItem;
  index: number;
  size: { width: number; height: number };
  carousels: CarouselLoader;
};

function DiscoverItem({ componentId, item, index, size: { width, height }, carousels }: ItemProps) {
  switch (item.feedItemType) {
    case 'braze_card':
      return (
        <BrazeFeedCard
          componentId={componentId}
          cardData={item.cardData}
          index={index}
          width={width}
          cardHeight={height}
        />
      );
    case 'carousel':
      return <FeedCarousel carousel={item} carousels={carousels} index={index} h={height} />;
    default:
      return <FeedCard {...item} componentId={componentId} index={index} w={width} h={height} />;
  }
}

const styles = StyleSheet.create({
  waiting: { flex: 1, justifyContent: 'center' },
  feed: { flex: 1, backgroundColor: palette.white },
  gap: { height: 4 },
});
