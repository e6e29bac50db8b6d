import { useLayoutEffect } from 'react';
import { isMerak } from '@/env';
import { trKeys } from '@/i18n';
import { HeaderElementPresetCombo, ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { getHeaderStyle } from './list/headerStyle';
import { ProductList } from './list/ProductList';
import type { ProductListProps } from './list/types';

function Screen(props: ProductListProps) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the header never changes after the screen has opened
  useLayoutEffect(() => props.updateScreenStyle(getHeaderStyle(props)), []);
  return (
    <ScreenWrapper>
      <ProductList {...props} />
    </ScreenWrapper>
  );
}

export const ProductListScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  rightHeaderElements: isMerak ? undefined : HeaderElementPresetCombo.cart,
  showSearchAndScanBar: !isMerak,
  showScannerSearchBarHeaderTitle: !isMerak,
  accessibilityHeaderTitle: trKeys.Screens.ProductListScreen,
});
