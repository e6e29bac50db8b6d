import { palette } from '@/design/theme';
import type { Options } from '@/platform/navigation';

/** The empty first screen. When it appears, `handleStartScreen` starts the app. */
export function PostLaunchSplashScreen() {
  return null;
}

PostLaunchSplashScreen.options = {
  layout: { backgroundColor: palette.blue, componentBackgroundColor: palette.blue },
  statusBar: { style: 'light', drawBehind: true },
  topBar: { visible: false, drawBehind: true },
} satisfies Options;
