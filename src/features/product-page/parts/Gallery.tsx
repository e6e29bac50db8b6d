import { useEffect } from 'react';
import { getProductImageSize } from '@/commerce/images';
import { pdpPremiumVideosEnabled } from '@/core/featureFlags';
import { navShowModal } from '@/core/navigation';
import { palette } from '@/design/theme';
import { Image, images as pictureCache, StyleSheet, useWindowDimensions, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { useIsScreenReaderOn } from '@/ui/controls';
import { MultiCarouselNoAnimation } from '@/ui/products';
import { getHighResolutionUrl, getMedia, type Media } from '../model/media';
import { MediaTile } from './MediaTile';
import type { SectionProps } from './section';

export function Gallery({ page: { product, preview }, componentId }: SectionProps) {
  const { code: pc9, galleryImageList: gallery } = product;
  const window = useWindowDimensions();
  const width = Math.min(window.width, window.height);
  const size = { width, height: getProductImageSize(width).height };
  const media = getMedia(gallery, useAppSelector(pdpPremiumVideosEnabled));
  const isRead = useIsScreenReaderOn();
  const [first] = media;

  // Prefetches the second picture, so that it is visible immediately when the shopper swipes. The carousel loads the
  // other pictures itself.
  const next = media.find(({ format }, position) => position > 0 && format !== 'Video');
  const nextAddress = next && getHighResolutionUrl(next);
  useEffect(() => {
    if (nextAddress) pictureCache.prefetch(nextAddress).catch(() => {});
  }, [nextAddress]);

  if (!first) return <View style={[size, styles.empty]} />;
  if (isRead)
    return (
      <Image
        source={{ uri: first.url }}
        aria-label={first.altText}
        style={size}
        resizeMode="cover"
        accessibilityIgnoresInvertColors
      />
    );

  const openZoom = (tappedMedia: Media) => {
    const passProps = {
      media: tappedMedia,
      currentImage: media.indexOf(tappedMedia),
      totalImageCount: media.length,
      galleryImageList: gallery?.galleryImage,
      componentId,
    };
    return navShowModal({ name: 'ImageZoomScreen', passProps });
  };
  return (
    <View style={styles.gallery}>
      <MultiCarouselNoAnimation
        key={pc9}
        items={media}
        componentId={componentId}
        onPDP
        itemStyle={styles.slide}
        renderItem={(item, index) => (
          <MediaTile
            media={item}
            index={index}
            size={size}
            componentId={componentId}
            pc9={pc9}
            preview={index === 0 ? (preview ?? item.url) : undefined}
            openFullScreen={openZoom}
          />
        )}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  gallery: { backgroundColor: palette.white },
  /** In landscape format, the pictures are narrower than the window. */
  slide: { alignItems: 'center' },
  empty: { backgroundColor: palette.skeletonGrey },
});
