import { palette } from '@/design/theme';
import type { Options } from '@/platform/navigation';

/** The empty window in which the launch begins. */
export function PostLaunchSplashScreen() {
  return null;
}

PostLaunchSplashScreen.options = {
  layout: { backgroundColor: palette.blue, componentBackgroundColor: palette.blue },
  statusBar: { style: 'light', drawBehind: true },
  topBar: { visible: false, drawBehind: true },
} satisfies Options;
