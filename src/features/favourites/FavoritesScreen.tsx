import { useEffect } from 'react';
import { trackFavoritesScreen } from '@/core/analytics/favorites';
import { bottomBagEnabled } from '@/core/featureFlags';
import { isMerak } from '@/env';
import { trKeys } from '@/i18n';
import { useAppSelector } from '@/store';
import {
  HeaderElementPresetCombo,
  ScreenTheme,
  ScreenWrapper,
  type StyledScreenProps,
  useScreenEvents,
  withScreenStyle,
} from '@/ui/screen';
import { FavoritesView } from './FavoritesView';

function Favorites({ componentId, updateScreenStyle }: StyledScreenProps) {
  const hasBagTab = useAppSelector(bottomBagEnabled);
  useScreenEvents(componentId, { didAppear: () => void trackFavoritesScreen() });

  useEffect(() => {
    if (hasBagTab) updateScreenStyle({ rightHeaderElements: HeaderElementPresetCombo.search });
  }, [hasBagTab, updateScreenStyle]);

  return (
    <ScreenWrapper>
      <FavoritesView componentId={componentId} />
    </ScreenWrapper>
  );
}

export const FavoritesScreen = withScreenStyle(Favorites, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.BottomTab.FAVORITES,
  rightHeaderElements: isMerak ? undefined : HeaderElementPresetCombo.cart,
});
