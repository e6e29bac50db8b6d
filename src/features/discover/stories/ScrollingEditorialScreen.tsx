import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useFade } from '@/design/lapis/utilities/useFade';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Animated, Image, StyleSheet, Text, useWindowDimensions } from '@/platform/ui';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import type { FeedLink, FeedStackItem } from '../content/feedItems';
import { FeedStack } from '../feed/FeedStack';
import { useDeepLinks } from '../feed/useDeepLinks';

/** Height of the picture above the white sheet. */
const heroHeight = 196;
/**
 * The distance between the top of the screen and the content. After the shopper has scrolled this far, the white sheet
 * moves up and covers the whole picture.
 */
const contentTop = 130;

type Props = StyledScreenProps & { blocks?: FeedStackItem[]; sourceLink?: FeedLink };

/** A story to scroll through, on a white sheet over the picture of the card that opened it. */
function ScrollingEditorial({ componentId, blocks = [], sourceLink }: Props) {
  const tr = useTr();
  const { width, height } = useWindowDimensions();
  const hero = useFade({ to: { duration: 250, delay: 500 } });
  const content = useFade({ to: { duration: 500, delay: 500 } });
  const [offset] = useState(() => new Animated.Value(heroHeight));
  const isCovered = useRef(false);
  useDeepLinks(sourceLink);

  const fadeIn = useEffectEvent(() => {
    hero.fadeIn();
    content.fadeIn();
  });
  useEffect(() => fadeIn(), []);

  function scrolledTo(y: number) {
    if (isCovered.current === y >= contentTop) return;
    isCovered.current = y >= contentTop;
    const toValue = isCovered.current ? 0 : heroHeight;
    Animated.timing(offset, { toValue, duration: 200, useNativeDriver: true }).start();
  }

  const picture = sourceLink?.sharedElement?.bgImg;
  return (
    <ScreenWrapper>
      {picture && (
        <Animated.View style={[styles.hero, { opacity: hero.opacity }]}>
          <Image source={{ uri: picture }} resizeMode="cover" accessible={false} style={{ width, height }} />
        </Animated.View>
      )}
      <Animated.View style={[styles.sheet, { width: width - 24, height, transform: [{ translateY: offset }] }]} />
      <Animated.View
        style={[
          styles.content,
          {
            opacity: content.opacity,
            transform: [{ translateY: content.opacity.interpolate({ inputRange: [0, 1], outputRange: [700, 0] }) }],
          },
        ]}
      >
        <FeedStack
          componentId={componentId}
          data={blocks}
          contentContainerStyle={styles.blocks}
          scrollEventThrottle={100}
          onScroll={({ nativeEvent }) => scrolledTo(nativeEvent.contentOffset.y)}
          empty={<Text style={styles.empty}>{tr.string(trKeys.LandingPage.ERROR_PAGE_TITLE)}</Text>}
        />
      </Animated.View>
    </ScreenWrapper>
  );
}

export const ScrollingEditorialScreen = withScreenStyle(ScrollingEditorial, {
  theme: ScreenTheme.dark,
  isFullScreen: true,
  accessibilityHeaderTitle: trKeys.Screens.SCROLLING_EDITORIAL,
});

const styles = StyleSheet.create({
  hero: { position: 'absolute', top: 0, right: 0, height: heroHeight },
  sheet: { position: 'absolute', right: 0, backgroundColor: palette.white },
  content: { flex: 1 },
  blocks: { paddingTop: contentTop },
  empty: { ...typography.paragraph, marginHorizontal: 48 },
});
