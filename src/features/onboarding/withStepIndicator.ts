import type { ComponentType } from 'react';
import { isAppTrackingTransparencyAvailable } from '@/core/versions';
import type { TextKey } from '@/i18n';
import { ScreenTheme, type StyledScreenProps, withScreenStyle } from '@/ui/screen';

/**
 * Adds a header that shows the current step. If the phone also asks for permission to track the shopper, that question
 * is the first step.
 */
export function withStepIndicator(
  Screen: ComponentType<StyledScreenProps>,
  step: 1 | 2,
  accessibilityHeaderTitle: TextKey,
) {
  const before = isAppTrackingTransparencyAvailable() ? 1 : 0;
  return withScreenStyle(Screen, {
    theme: ScreenTheme.light,
    headerStepIndicator: { current: before + step, total: before + 2 },
    accessibilityHeaderTitle,
  });
}
