import { useEffect } from 'react';
import { bottomBagEnabled } from '@/core/featureFlags';
import { isMerak } from '@/env';
import { trKeys } from '@/i18n';
import { useAppSelector } from '@/store';
import { HeaderElementPreset, ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { CartPage, type CartPageProps } from './CartPage';

function Screen(props: CartPageProps) {
  const { updateScreenStyle } = props;
  const hasBagTab = useAppSelector(bottomBagEnabled);
  useEffect(() => {
    if (hasBagTab) updateScreenStyle({ rightHeaderElements: undefined, dismissAllModals: false });
  }, [hasBagTab, updateScreenStyle]);
  return (
    <ScreenWrapper>
      <CartPage {...props} />
    </ScreenWrapper>
  );
}

const { searchButton, cartCountActive } = HeaderElementPreset;

export const CartScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Bag.SHOPPING_BAG,
  rightHeaderElements: [{ key: 'cartActive', preset: isMerak ? searchButton : cartCountActive }],
  dismissAllModals: true,
});
