import type { ReactElement } from 'react';
import { navDismissAll } from '@/core/navigation';
import { feedItemKeyExtractor } from '@/design/lapis/feed/feedModel';
import { SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { ErrorBoundary } from '@/platform/navigation/ErrorBoundary';
import { type FlatListProps, StyleSheet, View } from '@/platform/ui';
import { Touchable } from '@/ui/controls';
import { ExtendedFlatList } from '@/ui/video';
import type { FeedStackItem } from '../content/feedItems';
import { NonDynamicFeedStyles } from '../content/feedStyles';
import { UpcomingDrops } from '../drops/UpcomingDrops';
import { FeedBlock, textInset } from './FeedBlock';
import { FeedCarousel } from './FeedCarousel';
import { type CarouselLoader, useCarouselLoader } from './useCarouselLoader';

type Props = Pick<
  FlatListProps<FeedStackItem>,
  'contentContainerStyle' | 'onScroll' | 'scrollEventThrottle' | 'scrollEnabled'
> & {
  componentId: string;
  data: FeedStackItem[];
  showCloseButton?: boolean;
  /** Shown when there are no blocks. */
  empty?: ReactElement;
};

/** The blocks of a story, one below the other. */
export function FeedStack({ componentId, data, showCloseButton = true, empty, ...list }: Props) {
  const carousels = useCarouselLoader(componentId);
  return (
    <ExtendedFlatList
      {...list}
      componentId={componentId}
      data={data}
      extraData={carousels.products}
      keyExtractor={feedItemKeyExtractor}
      renderItem={({ item, index }) => (
        <ErrorBoundary isHiddenOnError>
          <FeedItem
            componentId={componentId}
            item={item}
            index={index}
            isLast={index === data.length - 1}
            carousels={carousels}
          />
        </ErrorBoundary>
      )}
      initialNumToRender={4}
      windowSize={7}
      ListHeaderComponent={showCloseButton ? CloseStoriesButton : undefined}
      ListEmptyComponent={empty}
    />
  );
}

/** Closes the story and all modals below it. */
export function CloseStoriesButton() {
  const tr = useTr();
  return (
    <Touchable
      role="button"
      aria-label={tr.string(trKeys.ImageAltText.CLOSE_BUTTON)}
      style={NonDynamicFeedStyles.SECloseButtonContainer}
      onPress={() => navDismissAll().catch(() => {})}
    >
      <SvgRes.Close aria-hidden />
    </Touchable>
  );
}

type ItemProps = {
  componentId: string;
  item: FeedStackItem;
  index: number;
  isLast: boolean;
  carousels: CarouselLoader;
};

function FeedItem({ componentId, item, index, isLast, carousels }: ItemProps) {
  if (item.feedItemType === 'module')
    return item._content_type_uid === 'module_drops_v1' ? <UpcomingDrops componentId={componentId} /> : null;
  const carousel = item.feedItemType === 'carousel' ? item : item.carousel;
  return (
    <View style={isLast && styles.last}>
      {carousel ? (
        <View style={styles.carousel}>
          <FeedCarousel carousel={carousel} carousels={carousels} index={index} h={620} inset={textInset / 2} />
        </View>
      ) : (
        item.feedItemType === 'block' && <FeedBlock componentId={componentId} block={item} index={index} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ carousel: { marginLeft: textInset / 2 }, last: { paddingBottom: 180 } });
