import { useLayoutEffect } from 'react';
import { bottomBagEnabled } from '@/core/featureFlags';
import { trKeys } from '@/i18n';
import { useAppSelector } from '@/store';
import {
  HeaderElementPresetCombo,
  ScreenTheme,
  ScreenWrapper,
  type StyledScreenProps,
  withScreenStyle,
} from '@/ui/screen';
import { SelectStoreContainer, type SelectStoreProps } from './SelectStoreContainer';

function Screen({ updateScreenStyle, ...props }: SelectStoreProps & StyledScreenProps) {
  const hasBagBelow = useAppSelector(bottomBagEnabled);
  useLayoutEffect(() => {
    if (hasBagBelow) updateScreenStyle({ rightHeaderElements: [] });
  }, [hasBagBelow, updateScreenStyle]);
  return (
    <ScreenWrapper>
      <SelectStoreContainer {...props} />
    </ScreenWrapper>
  );
}

export const SelectStoreScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.ProductDisplay.SELECT_YOUR_STORE,
  rightHeaderElements: HeaderElementPresetCombo.cart,
});
