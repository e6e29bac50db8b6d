import { HeaderElementPreset, type ScreenStyle, ScreenTheme } from '@/ui/screen';

/**
 * Hides the default way to close the screen: each quiz screen sets its own, because the caller may wait for the end.
 */
export const quizScreenStyle: ScreenStyle = {
  theme: ScreenTheme.light,
  headerHideDismissOrPop: true,
  rightHeaderElements: [{ key: 'close', preset: HeaderElementPreset.closeButton }],
  stepIndicatorHeader: true,
};
