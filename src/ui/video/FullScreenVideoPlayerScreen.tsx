import { palette } from '@/design/theme';
import { StyleSheet, useSafeAreaInsets } from '@/platform/ui';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { Video, type VideoProps } from './Video';

function FullScreenVideoPlayer(video: VideoProps) {
  // Its buttons stand in the corners.
  const { top: paddingTop, bottom: paddingBottom } = useSafeAreaInsets();
  return (
    <ScreenWrapper style={[styles.ground, { paddingTop, paddingBottom }]}>
      <Video {...video} />
    </ScreenWrapper>
  );
}

/** Only a film that leaves its place in a page opens it, and takes it away again. */
export const FullScreenVideoPlayerScreen = withScreenStyle(FullScreenVideoPlayer, {
  theme: ScreenTheme.dark,
  headerTitle: '',
  isFullScreen: true,
  hideHeader: true,
});

const styles = StyleSheet.create({ ground: { backgroundColor: palette.black } });
