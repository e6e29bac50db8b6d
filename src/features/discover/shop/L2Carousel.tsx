import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import type { ScreenProps } from '@/platform/navigation';
import { AnimatedView, animations, FlatList, Image, StyleSheet, Text, View } from '@/platform/ui';
import type { CarouselProduct } from '@/store/slices/content';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { pushProductDisplayScreen } from '@/ui/links';

type Props = ScreenProps & {
  /** Undefined while the products are loading. */
  products?: CarouselProduct[];
};

const testIds = automation.id.Recommendation;

export function L2Carousel({ componentId, products }: Props) {
  const tr = useTr();
  return (
    <View style={styles.carousel}>
      <Text role="heading" testID={testIds.Title} style={styles.title}>
        {tr.string(trKeys.Recommendation.STYLE_YOU_LIKE)}
      </Text>
      {products ? (
        <FlatList
          horizontal
          data={products}
          keyExtractor={({ key }) => key}
          renderItem={({ item }) => <Slide componentId={componentId} product={item} />}
          showsHorizontalScrollIndicator={false}
        />
      ) : (
        <ShopCarouselSkeleton />
      )}
    </View>
  );
}

const Slide = ({
  componentId,
  product: { key, description, details, bgImg },
}: ScreenProps & { product: CarouselProduct }) => (
  <Touchable
    role="link"
    aria-label={`${description}, ${details}`}
    style={styles.slide}
    onPress={() => pushProductDisplayScreen(componentId, key, description)}
  >
    <Image
      source={{ uri: bgImg }}
      accessibilityIgnoresInvertColors
      testID={format(testIds.RecommendedItemImage, { index: description })}
      style={styles.picture}
    />
    <Text numberOfLines={2} style={styles.name}>
      {description}
    </Text>
    <Text style={styles.price}>{details}</Text>
  </Touchable>
);

/** A placeholder with the size of the products, so that nothing moves when they are loaded. */
const ShopCarouselSkeleton = () => (
  <AnimatedView {...animations.flash} style={styles.skeleton}>
    {['first', 'second', 'third'].map((key) => (
      <View key={key} style={styles.slide}>
        <View style={styles.picture} />
        <View style={[styles.name, styles.bar]} />
        <View style={[styles.price, styles.bar]} />
      </View>
    ))}
  </AnimatedView>
);

const styles = StyleSheet.create({
  carousel: { marginBottom: 30 },
  title: { ...typography.header3, margin: 10, marginTop: 16, fontWeight: '700', fontSize: 20, lineHeight: 28 },
  slide: { width: 150, marginHorizontal: 10 },
  picture: { width: 150, height: 183.02, marginBottom: 10, backgroundColor: palette.skeletonGrey },
  name: { ...typography.metaBold, width: 140, minHeight: 32 },
  price: { ...typography.meta, width: 140, minHeight: 16 },
  bar: { marginBottom: 4, backgroundColor: palette.skeletonGrey },
  skeleton: { flexDirection: 'row', overflow: 'hidden' },
});
