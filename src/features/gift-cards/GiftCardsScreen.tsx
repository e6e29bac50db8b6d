import { trKeys } from '@/i18n';
import { NotBuilt } from '@/ui/NotBuilt';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';

const Screen = () => (
  <ScreenWrapper>
    <NotBuilt name="GiftCardsScreen" />
  </ScreenWrapper>
);

export const GiftCardsScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Settings.GIFT_CARDS,
});
