import { useEffect, useEffectEvent, useRef } from 'react';
import { palette, typography } from '@/design/theme';
import { edition } from '@/env';
import { FlatList, Image, StyleSheet, Text, useWindowDimensions, View } from '@/platform/ui';
import type { CarouselProduct } from '@/store/slices/content';
import { Touchable } from '@/ui/controls';
import {
  trackProductCarouselClickThrough,
  trackProductCarouselOnDislay,
  trackProductCarouselSwipe,
} from '../analytics';
import type { FeedCarouselItem } from '../content/feedItems';
import { type CarouselLoader, useCarouselProducts } from './useCarouselLoader';
import { sendFeedLink } from './useDeepLinks';

const slideWidth = 232;
/** Distance from one slide to the next. */
const slideDistance = slideWidth + 12;
/** The height of all texts in the carousel at the normal text size. */
const textHeight = 130;

type Props = {
  carousel: FeedCarouselItem;
  carousels: CarouselLoader;
  /** Position in the feed. */
  index?: number;
  /** The maximum height of the carousel at the normal text size. */
  h: number;
  /** Distance from the left edge to the texts and the first product. */
  inset?: number;
};

/** Products of a category side by side, with a link to all of them. Hidden if there are no products. */
export function FeedCarousel({ carousel, carousels, index = 0, h, inset = 16 }: Props) {
  const { eyebrowText, headlineText = '', itemMapper, link } = carousel;
  const { width, fontScale } = useWindowDimensions();
  const items = useCarouselProducts(carousel, carousels);
  const offset = useRef(0);
  const imageHeight = edition().dynamicImageHeight ? Math.floor(h * 0.38) : 300;

  const track = useEffectEvent(() => trackProductCarouselOnDislay(headlineText, index));
  useEffect(() => track(), []);
  if (items === null) return null;

  function endDrag(x: number) {
    trackProductCarouselSwipe(headlineText, index, x < offset.current ? 'left' : 'right');
    offset.current = x;
  }

  function open(product: CarouselProduct) {
    sendFeedLink(itemMapper(product));
    trackProductCarouselClickThrough(headlineText, index, product.key);
  }

  return (
    <View style={[styles.carousel, { maxHeight: h + textHeight * (fontScale - 1) }]}>
      <View style={{ paddingHorizontal: inset }}>
        {Boolean(eyebrowText) && <Text style={styles.eyebrow}>{eyebrowText}</Text>}
        {headlineText !== '' && (
          <Text role="heading" style={styles.headline}>
            {headlineText}
          </Text>
        )}
      </View>
      {items ? (
        <FlatList
          horizontal
          data={items}
          keyExtractor={({ key }) => key}
          renderItem={({ item }) => <Slide product={item} imageHeight={imageHeight} onPress={() => open(item)} />}
          getItemLayout={(_, position) => ({
            length: slideDistance,
            offset: inset + slideDistance * position,
            index: position,
          })}
          initialNumToRender={Math.ceil(width / slideDistance)}
          windowSize={3}
          decelerationRate="fast"
          snapToInterval={slideDistance}
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={{ paddingHorizontal: inset }}
          onScrollEndDrag={({ nativeEvent }) => endDrag(nativeEvent.contentOffset.x)}
        />
      ) : (
        <Skeleton imageHeight={imageHeight} inset={inset} />
      )}
      {!link.hide && (
        <Touchable
          role="link"
          aria-label={headlineText ? `${link.text}, ${headlineText}` : link.text}
          style={[styles.all, { marginLeft: inset }]}
          onPress={() => sendFeedLink(link)}
        >
          <Text style={styles.allText}>{link.text}</Text>
        </Touchable>
      )}
    </View>
  );
}

type SlideProps = { product: CarouselProduct; imageHeight: number; onPress: () => void };

const Slide = ({ product: { bgImg, description, details }, imageHeight, onPress }: SlideProps) => (
  <Touchable role="link" aria-label={`${description}, ${details}`} style={styles.slide} onPress={onPress}>
    <Image
      source={{ uri: bgImg }}
      accessible={false}
      accessibilityIgnoresInvertColors
      resizeMode="cover"
      style={[styles.picture, { height: imageHeight }]}
    />
    <Text numberOfLines={1} style={styles.name}>
      {description}
    </Text>
    <Text style={styles.price}>{details}</Text>
  </Touchable>
);

/** A placeholder with the size of the products, so that nothing moves when they are loaded. */
const Skeleton = ({ imageHeight, inset }: { imageHeight: number; inset: number }) => (
  <View style={[styles.skeleton, { paddingLeft: inset }]}>
    {['first', 'second'].map((key) => (
      <View key={key} style={styles.slide}>
        <View style={[styles.picture, { height: imageHeight }]} />
        <View style={[styles.name, styles.bar]} />
        <View style={[styles.price, styles.bar]} />
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  carousel: { paddingTop: 32, paddingBottom: 32, backgroundColor: palette.white },
  eyebrow: { ...typography.meta, marginBottom: 4 },
  headline: { ...typography.header2, marginBottom: 20, textTransform: 'uppercase' },
  slide: { width: slideWidth, marginRight: slideDistance - slideWidth, marginBottom: 16 },
  picture: { width: slideWidth, marginBottom: 12, backgroundColor: palette.skeletonGrey },
  name: { ...typography.meta, minHeight: 16, marginBottom: 4 },
  price: { ...typography.metaBold, minHeight: 16 },
  bar: { width: slideWidth / 2, backgroundColor: palette.skeletonGrey },
  skeleton: { flexDirection: 'row', overflow: 'hidden' },
  all: { alignSelf: 'flex-start', paddingVertical: 4, borderBottomWidth: 2, borderBottomColor: palette.red },
  allText: typography.meta,
});
