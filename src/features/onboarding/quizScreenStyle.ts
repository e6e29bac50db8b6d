import { navDismissAll } from '@/core/navigation';
import { HeaderElementPreset, type ScreenStyle, ScreenTheme } from '@/ui/screen';

/** The screens say how they want to be closed as soon as they are there. */
export const quizScreenStyle: ScreenStyle = {
  theme: ScreenTheme.light,
  headerHideDismissOrPop: true,
  rightHeaderElements: [{ key: 'close', preset: HeaderElementPreset.closeButton }],
  stepIndicatorHeader: true,
  onStepIndicatorHeaderDismiss: () => navDismissAll(),
};
