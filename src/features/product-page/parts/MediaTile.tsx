import { useEffect, useState } from 'react';
import { sendEvent as track } from '@/core/analytics/send';
import { ignore } from '@/core/ignore';
import { palette } from '@/design/theme';
import { Image, StyleSheet, View, ZoomView } from '@/platform/ui';
import type { ProductVideo } from '@/records/product';
import { automation, format } from '@/ui/automation';
import { Video } from '@/ui/video';
import { imageInteractionAnalytics, trackPremiumVideoPDP, trackPremiumVideoProgress } from '../analytics';
import { getHighResolutionUrl, type Media } from '../model/media';

type Props = {
  media: Media;
  index: number;
  size: { width: number; height: number };
  componentId: string;
  pc9: string;
  preview?: string;
  openFullScreen: (media: Media) => Promise<unknown>;
};

export const MediaTile = ({ media, ...props }: Props) =>
  media.format === 'Video' ? <VideoTile {...props} film={media} /> : <PictureTile {...props} media={media} />;

const maxTapDuration = 100;
const maxDoubleTapDelay = 500;

/** A single tap opens the picture after half a second, because a second tap within this time is a zoom. */
function createTapHandler() {
  let began = 0;
  let last = Number.NEGATIVE_INFINITY;
  let opening: ReturnType<typeof setTimeout> | undefined;
  return {
    begin() {
      began = Date.now();
    },
    release(index: number, open: () => void) {
      const now = Date.now();
      if (now - began > maxTapDuration) return imageInteractionAnalytics('Pinch', index);
      clearTimeout(opening);
      if (now - last < maxDoubleTapDelay) imageInteractionAnalytics('Zoom', index);
      else opening = setTimeout(open, maxDoubleTapDelay);
      last = now;
    },
    stop: () => clearTimeout(opening),
  };
}

function PictureTile({ media, index, size, preview, openFullScreen }: Omit<Props, 'media'> & { media: Media }) {
  const [taps] = useState(createTapHandler);
  const [isSharp, setIsSharp] = useState(false);
  useEffect(() => taps.stop, [taps]);
  const open = () => {
    openFullScreen(media).catch(ignore);
    imageInteractionAnalytics('Full Screen', index);
  };
  return (
    <View style={[size, styles.tile]} testID={format(automation.id.ProductDisplay.ProductImages, { index })}>
      <ZoomView max={5} style={size} onTouchBegin={taps.begin} onTouchRelease={() => taps.release(index, open)}>
        {preview !== undefined && !isSharp && (
          <Image source={{ uri: preview }} resizeMode="cover" style={styles.picture} accessibilityIgnoresInvertColors />
        )}
        <Image
          source={{ uri: getHighResolutionUrl(media) }}
          aria-label={media.altText}
          resizeMode="cover"
          style={styles.picture}
          accessibilityIgnoresInvertColors
          onLoad={() => setIsSharp(true)}
        />
      </ZoomView>
    </View>
  );
}

const milestones = [25, 50, 75, 100];

function createProgressTracker() {
  const reportedMilestones = new Set<number>();
  return ({ currentTime, playableDuration }: { currentTime: number; playableDuration: number }) => {
    const percent = Math.round((currentTime / playableDuration) * 100);
    if (!milestones.includes(percent) || reportedMilestones.has(percent)) return;
    reportedMilestones.add(percent);
    trackPremiumVideoProgress(`${percent}%`);
  };
}

function VideoTile({ film, index, size, componentId, pc9 }: Omit<Props, 'media'> & { film: ProductVideo }) {
  const [progress] = useState(createProgressTracker);
  return (
    <Video
      source={{ uri: film.url.replace('image', 'content') }}
      poster={encodeURI(film.url)}
      repeat
      controls
      paused={false}
      muted
      resizeMode="cover"
      hideCustomControls
      videoStyle={size}
      videoIndex={index}
      componentId={componentId}
      onVideoMount={() => {
        track('PDP Video Impression', { video_name: 'premium pdp', product: pc9 });
        trackPremiumVideoPDP(pc9, 'play');
      }}
      onVideoUnmount={(shownAt) => track('Video Impression Ended', { duration: (Date.now() - shownAt) / 1000 })}
      onFullScreenPress={() => trackPremiumVideoPDP(pc9, 'fullscreen')}
      onPlay={() => trackPremiumVideoPDP(pc9, 'play')}
      onPause={() => trackPremiumVideoPDP(pc9, 'pause')}
      onProgress={progress}
    />
  );
}

const styles = StyleSheet.create({
  // This colour is visible until the picture has loaded.
  tile: { backgroundColor: palette.skeletonGrey },
  picture: { ...StyleSheet.absoluteFill },
});
