import { useEffect, useState } from 'react';
import { filterImages, fullScreenImageAspectRatio } from '@/commerce/images';
import { palette } from '@/design/theme';
import { edition } from '@/env';
import { trKeys } from '@/i18n';
import { FlatList, Image, images, StyleSheet, useWindowDimensions, View, ZoomView } from '@/platform/ui';
import type { ProductImage } from '@/records/product';
import { automation } from '@/ui/automation';
import { VellsPageIndicator } from '@/ui/products';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { getHighResolutionUrl, type Media } from '../model/media';

type Props = StyledScreenProps & {
  media: Media;
  galleryImageList?: ProductImage[];
};

/** The pictures of a product in full-screen view, starting with the one that was tapped. */
function Screen({ media, galleryImageList }: Props) {
  const { width } = useWindowDimensions();
  const pictures = galleryImageList ? filterImages(galleryImageList) : [media];
  const [first] = useState(() =>
    Math.max(
      0,
      pictures.findIndex(({ url }) => url === media.url),
    ),
  );
  const [current, setCurrent] = useState(first);
  return (
    <ScreenWrapper>
      <View style={styles.frame}>
        <FlatList<Media>
          data={pictures}
          horizontal
          pagingEnabled
          windowSize={2}
          initialNumToRender={1}
          initialScrollIndex={first}
          showsHorizontalScrollIndicator={false}
          keyExtractor={({ url }) => url}
          getItemLayout={(_, index) => ({ length: width, offset: index * width, index })}
          style={{ flexGrow: 0, height: width * fullScreenImageAspectRatio }}
          renderItem={({ item }) => <FullSizeImage picture={item} />}
          onMomentumScrollEnd={({ nativeEvent }) => setCurrent(Math.round(nativeEvent.contentOffset.x / width))}
        />
        <VellsPageIndicator currentIndex={current} items={pictures} style={styles.dots} />
      </View>
    </ScreenWrapper>
  );
}

function FullSizeImage({ picture }: { picture: Media }) {
  const { width } = useWindowDimensions();
  const height = width * fullScreenImageAspectRatio;
  const [isNarrow, setIsNarrow] = useState(false);
  const url = getHighResolutionUrl(picture);
  useEffect(() => {
    images.size(url).then(
      (size) => setIsNarrow(size.height > size.width * fullScreenImageAspectRatio),
      () => {},
    );
  }, [url]);
  return (
    <ZoomView max={3} style={{ width, height }} testID={automation.id.ProductDisplayCarousel.ImageContainer}>
      <Image
        source={{ uri: url }}
        aria-label={picture.altText}
        // In the Americas and Europe, the picture fills the whole height and is cut off at the sides. A narrow picture
        // would be cut off at the top instead, so it is shown whole.
        resizeMode={edition().showFullSizeImage && !isNarrow ? 'cover' : 'contain'}
        style={styles.picture}
        accessibilityIgnoresInvertColors
      />
    </ZoomView>
  );
}

export const ImageZoomScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  isFullScreen: true,
  accessibilityHeaderTitle: trKeys.Screens.ImageZoomScreen,
});

const styles = StyleSheet.create({
  frame: { flex: 1, justifyContent: 'center', paddingTop: 20 },
  picture: { width: '100%', height: '100%', backgroundColor: palette.skeletonGrey },
  dots: { padding: 16 },
});
