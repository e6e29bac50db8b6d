import { palette } from '@/design/theme';
import { StyleSheet, useSafeAreaInsets } from '@/platform/ui';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { Video, type VideoProps } from './Video';

function FullScreenVideoPlayer(video: VideoProps) {
  // The buttons are in the corners, so the video must stay inside the phone's safe area.
  const { top: paddingTop, bottom: paddingBottom } = useSafeAreaInsets();
  return (
    <ScreenWrapper style={[styles.ground, { paddingTop, paddingBottom }]}>
      <Video {...video} />
    </ScreenWrapper>
  );
}

/** Only `NativeVideo` opens and closes this screen, when a video changes to the full screen and back. */
export const FullScreenVideoPlayerScreen = withScreenStyle(FullScreenVideoPlayer, {
  theme: ScreenTheme.dark,
  headerTitle: '',
  isFullScreen: true,
  hideHeader: true,
});

const styles = StyleSheet.create({ ground: { backgroundColor: palette.black } });
