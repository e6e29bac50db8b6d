import { useEffect, useEffectEvent } from 'react';
import { appScanToLearn, bottomBagEnabled } from '@/core/featureFlags';
import { getStoreModeStatus } from '@/core/storeMode';
import { isMerak } from '@/env';
import { trKeys } from '@/i18n';
import { getState } from '@/store';
import { withRegion } from '@/ui/controls';
import { NotBuilt } from '@/ui/NotBuilt';
import { HeaderElementPresetCombo, ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import type { PageProps } from './types';

const notBuilt = () => () => <NotBuilt name="ProductDisplayScreen" />;

const ProductDisplayRegionsContainer = withRegion<PageProps>(
  () => (require('./ProductPage') as typeof import('./ProductPage')).ProductPage,
  notBuilt,
  notBuilt,
);

function Screen(props: PageProps) {
  const { updateScreenStyle } = props;
  const { search, scan } = HeaderElementPresetCombo;

  const dress = useEffectEvent(async () => {
    if (bottomBagEnabled())
      updateScreenStyle({
        showSearchAndScanBar: false,
        showScannerSearchBarHeaderTitle: false,
        rightHeaderElements: search,
      });
    if (appScanToLearn() && (await getStoreModeStatus(getState().appGlobal.storeMode)))
      updateScreenStyle({
        showSearchAndScanBar: !isMerak,
        showScannerSearchBarHeaderTitle: !isMerak,
        rightHeaderElements: isMerak ? search : scan,
      });
  });
  useEffect(() => {
    dress().catch(() => {});
  }, []);

  return (
    <ScreenWrapper>
      <ProductDisplayRegionsContainer {...props} />
    </ScreenWrapper>
  );
}

export const ProductDisplayScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  rightHeaderElements: HeaderElementPresetCombo.cart,
  showSearchAndScanBar: true,
  showScannerSearchBarHeaderTitle: true,
  accessibilityHeaderTitle: trKeys.Screens.ProductDisplayScreen,
});
