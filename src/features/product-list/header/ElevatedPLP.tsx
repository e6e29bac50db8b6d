import { ThemeProvider } from '@/design/lapis/theme/ThemeProvider';
import { palette } from '@/design/theme';
import { DiscoverEyebrowText, DiscoverHeadlineText } from '@/features/discover';
import { Image, StyleSheet, View } from '@/platform/ui';
import { Video } from '@/platform/video';
import type { ElevatedProductList } from '@/records/content';
import { TextWithVellsUnderline } from '@/ui/controls';
import { findDeepLink, openDeeplink } from '@/ui/links';

const encodeSpaces = (url = '') => url.replaceAll(' ', '%20');

/** A banner from the CMS, shown above the products of a category. */
export function ElevatedPLP({ header }: Pick<ElevatedProductList, 'header'>) {
  const { background_media: media, eyebrow_text, headline_text, deep_link } = header;
  const { aspectRatioWidth, aspectRatioLength, hlsVideoUrl, imageBaseUrl } = media ?? {};
  if (!aspectRatioWidth || !aspectRatioLength) return null;
  const hasText = headline_text !== '' && eyebrow_text !== '';
  const aspectRatio = aspectRatioWidth / aspectRatioLength;
  return (
    <ThemeProvider>
      <View style={[styles.container, hasText && styles.withText]}>
        {hlsVideoUrl ? (
          <Video
            testID="discover-video"
            source={{ uri: encodeSpaces(hlsVideoUrl) }}
            poster={encodeSpaces(imageBaseUrl)}
            resizeMode="cover"
            repeat
            muted
            style={[styles.media, { aspectRatio }]}
          />
        ) : (
          <Image
            testID="discover-image"
            source={{ uri: encodeSpaces(imageBaseUrl) }}
            resizeMode="cover"
            style={[styles.media, { aspectRatio }]}
          />
        )}
        {hasText && (
          <View style={styles.text}>
            {eyebrow_text && (
              <DiscoverEyebrowText
                text={eyebrow_text}
                cutoffTitleAt={40}
                color={palette.black}
                fontWeight="normal"
                fontSize={12}
              />
            )}
            {headline_text && (
              <DiscoverHeadlineText color={palette.black} numberOfLines={2}>
                {headline_text}
              </DiscoverHeadlineText>
            )}
            {deep_link?.link_text && (
              <TextWithVellsUnderline
                label={deep_link.link_text.toUpperCase()}
                style={styles.link}
                onDebouncedPress={() => openDeeplink(findDeepLink(deep_link))}
              />
            )}
          </View>
        )}
      </View>
    </ThemeProvider>
  );
}

const styles = StyleSheet.create({
  container: { paddingTop: 20 },
  // Makes room for the text box, which overlaps the lower edge of the picture.
  withText: { paddingBottom: 70 },
  media: { width: '100%', backgroundColor: palette.skeletonGrey },
  text: {
    position: 'absolute',
    left: '10%',
    right: 0,
    bottom: 16,
    padding: 20,
    justifyContent: 'space-evenly',
    backgroundColor: palette.white,
  },
  link: { alignSelf: 'flex-start' },
});
