import { palette, typography } from '@/design/theme';
import { Image, StyleSheet, Text, useWindowDimensions, View } from '@/platform/ui';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { Video } from '@/ui/video';
import { type FeedBlockItem, type FeedMedia, getBlockType } from '../content/feedItems';
import { FeedHTML } from './FeedHTML';
import { FeedSweepstakes } from './FeedSweepstakes';
import { sendFeedLink } from './useDeepLinks';

type Props = { componentId: string; block: FeedBlockItem; index: number };

/** One block of a story, for example a text, a picture or a link. */
export function FeedBlock({ componentId, block, index }: Props) {
  switch (getBlockType(block)) {
    case 'eyebrowText':
      return <Text style={[styles.eyebrow, index === 0 && styles.first]}>{block.eyebrowText}</Text>;
    case 'headlineText':
      return (
        <Text role="heading" style={styles.headline}>
          {block.headlineText}
        </Text>
      );
    case 'html':
      return (
        <View style={styles.text}>
          <FeedHTML rawHtml={block.html ?? ''} />
        </View>
      );
    case 'link':
      return <BlockLink link={block.link} />;
    case 'media':
      return block.media ? <FeedBlockMedia componentId={componentId} media={block.media} index={index} /> : null;
    case 'spacer':
      return <View style={{ height: Number(block.spacer) }} />;
    case 'sweepstakes_contest':
      return (
        <View style={styles.text}>
          {block.sweepstakes_contest && <FeedSweepstakes sweepstakes={block.sweepstakes_contest} />}
        </View>
      );
    default:
      return null;
  }
}

const BlockLink = ({ link }: Pick<FeedBlockItem, 'link'>) =>
  link?.text && !link.hide ? (
    <CTAButton
      preset={CTAButtonPreset.primary}
      title={link.text.toUpperCase()}
      accessibilityLabel={link.text}
      style={styles.link}
      // Without `text`, the name of the category becomes the title of the product list.
      onDebouncedPress={() => sendFeedLink({ ...link, text: undefined })}
    />
  ) : null;

/** A picture or video as wide as the screen. */
function FeedBlockMedia({ componentId, media, index }: { componentId: string; media: FeedMedia; index: number }) {
  const { width } = useWindowDimensions();
  const { w, h, bgImg, videoUrl, enableAudioControls, accessibilityLabel } = media;
  const size = { width, height: w ? (h * width) / w : width };
  if (!videoUrl)
    return (
      <Image
        source={{ uri: bgImg }}
        role="img"
        aria-label={accessibilityLabel}
        aria-hidden={!accessibilityLabel}
        resizeMode="cover"
        style={[styles.media, size]}
      />
    );
  return (
    <View style={styles.media}>
      <Video
        componentId={componentId}
        source={{ uri: videoUrl }}
        poster={bgImg}
        videoIndex={index}
        controls
        hideNativeControls
        enableAudioControls={enableAudioControls}
        muted
        repeat
        paused={false}
        resizeMode="cover"
        videoStyle={size}
      />
    </View>
  );
}

/** Texts keep this distance from the edges of the screen; pictures don't. */
export const textInset = 48;

const styles = StyleSheet.create({
  first: { paddingTop: 24 },
  eyebrow: { ...typography.meta, marginHorizontal: textInset, marginBottom: 20 },
  headline: { ...typography.header2, marginHorizontal: textInset, marginBottom: 40, textTransform: 'uppercase' },
  text: { marginHorizontal: textInset },
  link: { marginHorizontal: textInset, marginBottom: 20 },
  media: { marginBottom: 32, backgroundColor: palette.skeletonGrey },
});
