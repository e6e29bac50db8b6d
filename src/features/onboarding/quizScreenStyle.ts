import { HeaderElementPreset, type ScreenStyle, ScreenTheme } from '@/ui/screen';

/** Somebody may wait for the end of the quiz, so each screen sets its way out itself as soon as it is there. */
export const quizScreenStyle: ScreenStyle = {
  theme: ScreenTheme.light,
  headerHideDismissOrPop: true,
  rightHeaderElements: [{ key: 'close', preset: HeaderElementPreset.closeButton }],
  stepIndicatorHeader: true,
};
