import { trKeys } from '@/i18n';
import type { Confirmation } from '@/store/confirmation';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { OrderConfirmationDetails } from './OrderConfirmationDetails';

const Screen = (props: StyledScreenProps & Confirmation) => (
  <ScreenWrapper>
    <OrderConfirmationDetails {...props} />
  </ScreenWrapper>
);

export const OrderConfirmationDetailsScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  // The bag may still be open below this screen, and must close with it.
  dismissAllModals: true,
  accessibilityHeaderTitle: trKeys.Screens.OrderConfirmationDetailsScreen,
});
