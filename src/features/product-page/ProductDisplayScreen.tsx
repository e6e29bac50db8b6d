import { useEffect, useEffectEvent } from 'react';
import { appScanToLearn, hasBagTab } from '@/core/featureFlags';
import { getStoreModeStatus } from '@/core/storeMode';
import { trKeys } from '@/i18n';
import { getState } from '@/store';
import { HeaderElementPresetCombo, ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { getPageEdition } from './editions';
import { ProductPage } from './ProductPage';
import type { PageProps } from './types';

function Screen(props: PageProps) {
  const { updateScreenStyle } = props;
  const { search, scan } = HeaderElementPresetCombo;
  const { hasScanner } = getPageEdition();

  const dress = useEffectEvent(async () => {
    if (hasBagTab())
      updateScreenStyle({
        showSearchAndScanBar: false,
        showScannerSearchBarHeaderTitle: false,
        rightHeaderElements: search,
      });
    if (appScanToLearn() && (await getStoreModeStatus(getState().appGlobal.storeMode)))
      updateScreenStyle({
        showSearchAndScanBar: hasScanner,
        showScannerSearchBarHeaderTitle: hasScanner,
        rightHeaderElements: hasScanner ? scan : search,
      });
  });
  useEffect(() => {
    dress().catch(() => {});
  }, []);

  return (
    <ScreenWrapper>
      <ProductPage {...props} />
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
