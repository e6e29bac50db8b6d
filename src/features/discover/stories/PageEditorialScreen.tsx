import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { navDismissAll } from '@/core/navigation';
import { feedItemKeyExtractor } from '@/design/lapis/feed/feedModel';
import { useFade } from '@/design/lapis/utilities/useFade';
import { palette } from '@/design/theme';
import { trKeys } from '@/i18n';
import {
  Animated,
  type FlatListInstance,
  StyleSheet,
  useSafeAreaInsets,
  useWindowDimensions,
  View,
} from '@/platform/ui';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { ExtendedFlatList } from '@/ui/video';
import type { FeedLink, FeedPageItem } from '../content/feedItems';
import { FeedCard } from '../feed/FeedCard';
import { CloseStoriesButton } from '../feed/FeedStack';
import { useDeepLinks } from '../feed/useDeepLinks';

type Props = StyledScreenProps & { pageBlocks?: FeedPageItem[]; sourceLink?: FeedLink };

/** A story with pages. The reader swipes or taps to turn them. */
function PageEditorial({ componentId, pageBlocks = [], sourceLink }: Props) {
  const { width, height } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const list = useRef<FlatListInstance>(null);
  const [active, setActive] = useState(0);
  const topRow = useFade({ to: { duration: 250, delay: 500 } });
  useDeepLinks(sourceLink);

  const fadeIn = useEffectEvent(topRow.fadeIn);
  useEffect(() => fadeIn(), []);

  function turn(index: number) {
    if (index < pageBlocks.length - 1) list.current?.scrollToIndex({ index: index + 1, animated: true });
    else navDismissAll().catch(() => {});
  }

  return (
    <ScreenWrapper style={styles.page}>
      <ExtendedFlatList
        ref={list}
        horizontal
        pagingEnabled
        componentId={componentId}
        data={pageBlocks}
        keyExtractor={feedItemKeyExtractor}
        getItemLayout={(_, index) => ({ length: width, offset: width * index, index })}
        initialNumToRender={1}
        windowSize={3}
        showsHorizontalScrollIndicator={false}
        onViewableItemsChanged={({ viewableItems }) => setActive((current) => viewableItems[0]?.index ?? current)}
        renderItem={({ item, index }) => (
          <FeedCard
            {...item}
            componentId={componentId}
            index={index}
            w={width}
            h={height}
            textStyle={styles.text}
            onFeedItemPress={() => turn(index)}
          />
        )}
      />
      <Animated.View style={[styles.top, { top: Math.max(40, top), opacity: topRow.opacity }]}>
        <CloseStoriesButton />
        {pageBlocks.map((page, index) => (
          <View key={feedItemKeyExtractor(page, index)} style={[styles.bar, index !== active && styles.muted]} />
        ))}
      </Animated.View>
    </ScreenWrapper>
  );
}

export const PageEditorialScreen = withScreenStyle(PageEditorial, {
  theme: ScreenTheme.dark,
  isFullScreen: true,
  hideHeader: true,
  accessibilityHeaderTitle: trKeys.Screens.PAGE_EDITORIAL,
});

const styles = StyleSheet.create({
  page: { backgroundColor: palette.black },
  text: { paddingHorizontal: 29, justifyContent: 'center' },
  top: {
    position: 'absolute',
    left: 10,
    right: 20,
    flexDirection: 'row',
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  bar: { flex: 1, height: 3, marginHorizontal: 5, borderRadius: 2, backgroundColor: palette.white },
  muted: { opacity: 0.5 },
});
