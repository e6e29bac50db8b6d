import { trKeys } from '@/i18n';
import type { ScreenProps } from '@/platform/navigation';
import { withRegion } from '@/ui/controls';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';

/** Outside Europe, shoppers find stores with the same search as for a pickup store. */
function FindAStore(screen: ScreenProps) {
  const { SelectStoreContainer } =
    require('../search/SelectStoreContainer') as typeof import('../search/SelectStoreContainer');
  return <SelectStoreContainer {...screen} isExchangeReturns />;
}

const Locator = withRegion<ScreenProps>(
  () => FindAStore,
  () => (require('./FindMyStoreContainer') as typeof import('./FindMyStoreContainer')).FindMyStoreContainer,
  () => FindAStore,
);

export const FindMyStoreScreen = withScreenStyle(withScreenWrapper(Locator), {
  theme: ScreenTheme.light,
  accessibilityHeaderTitle: trKeys.Screens.FindMyStoreScreen,
});
