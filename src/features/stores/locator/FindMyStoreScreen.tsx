import { trKeys } from '@/i18n';
import type { ScreenProps } from '@/platform/navigation';
import { withRegion } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';

/** Elsewhere than in Europe stores are found by the search that pick-up has, too. */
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

const Screen = (props: ScreenProps) => (
  <ScreenWrapper>
    <Locator {...props} />
  </ScreenWrapper>
);

export const FindMyStoreScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  accessibilityHeaderTitle: trKeys.Screens.FindMyStoreScreen,
});
