import { trKeys } from '@/i18n';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { OrderConfirmationDetails } from './OrderConfirmationDetails';

export const OrderConfirmationDetailsScreen = withScreenStyle(withScreenWrapper(OrderConfirmationDetails), {
  theme: ScreenTheme.light,
  // The bag may still be open below this screen, and must close with it.
  dismissAllModals: true,
  accessibilityHeaderTitle: trKeys.Screens.OrderConfirmationDetailsScreen,
});
