import { HeaderElementPreset, type ScreenStyle, ScreenTheme } from '@/ui/screen';

/**
 * Hides the default button that closes a screen. Each quiz screen sets its own handler for closing, because the caller
 * may wait for the end of the quiz.
 */
export const quizScreenStyle: ScreenStyle = {
  theme: ScreenTheme.light,
  headerHideDismissOrPop: true,
  rightHeaderElements: [{ key: 'close', preset: HeaderElementPreset.closeButton }],
  stepIndicatorHeader: true,
};
