import { useEffect, useEffectEvent, useState } from 'react';
import { trKeys, useTr } from '@/i18n';
import { Image, images, StyleSheet, useWindowDimensions, ZoomView } from '@/platform/ui';
import { FailureNotice, Spinner } from '@/ui/controls';
import { headerHeight, ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { PhotoPosition } from './PhotoPosition';

type Props = StyledScreenProps & { url?: string; currentImage: number; totalImageCount: number };

/** A single photo that can be zoomed. */
function Screen({ url = '', currentImage, totalImageCount }: Props) {
  const tr = useTr();
  const { width, height } = useWindowDimensions();
  const [start, setStart] = useState<number>();
  const [hasFailed, setHasFailed] = useState(false);

  async function measure() {
    setHasFailed(false);
    try {
      await images.prefetch(url);
      const size = await images.size(url);
      // A wide photo starts zoomed in, so that it fills more of the screen's height.
      setStart(Math.max(1, Math.sqrt((height - headerHeight()) / ((size.height * width) / size.width))));
    } catch {
      setHasFailed(true);
    }
  }
  const measureOnMount = useEffectEvent(measure);
  useEffect(() => {
    void measureOnMount();
  }, []);

  return (
    <ScreenWrapper>
      {hasFailed && <FailureNotice onRetry={measure} />}
      {!hasFailed && start === undefined && <Spinner style={styles.photo} />}
      {start !== undefined && (
        <ZoomView max={10} start={start} style={styles.photo}>
          <Image
            source={{ uri: url }}
            resizeMode="contain"
            aria-label={tr.string(trKeys.Reviews.ZOOM_IMAGE)}
            style={styles.photo}
            accessibilityIgnoresInvertColors
          />
        </ZoomView>
      )}
      <PhotoPosition index={currentImage} count={totalImageCount} style={styles.place} />
    </ScreenWrapper>
  );
}

export const ZoomableReviewImageScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  isFullScreen: false,
  accessibilityHeaderTitle: trKeys.Screens.ZoomableReviewImageScreen,
});

const styles = StyleSheet.create({
  photo: { flex: 1, width: '100%' },
  place: { top: 120 },
});
