import { trKeys } from '@/i18n';
import { NotBuilt } from '@/ui/NotBuilt';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';

const Screen = () => (
  <ScreenWrapper>
    <NotBuilt name="EGiftCardScreen" />
  </ScreenWrapper>
);

export const EGiftCardScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Settings.E_GIFT_CARDS,
});
