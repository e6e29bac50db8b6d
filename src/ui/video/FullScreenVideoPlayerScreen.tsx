import { palette } from '@/design/theme';
import { StyleSheet } from '@/platform/ui';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { Video, type VideoProps } from './Video';

const FullScreenVideoPlayer = (video: VideoProps) => (
  <ScreenWrapper style={styles.ground}>
    <Video {...video} />
  </ScreenWrapper>
);

/** Only a film that leaves its place in a page opens it, and takes it away again. */
export const FullScreenVideoPlayerScreen = withScreenStyle(FullScreenVideoPlayer, {
  theme: ScreenTheme.dark,
  headerTitle: '',
  isFullScreen: true,
  hideHeader: true,
});

const styles = StyleSheet.create({ ground: { backgroundColor: palette.black } });
