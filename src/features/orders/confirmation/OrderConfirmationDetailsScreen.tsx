import { useEffect } from 'react';
import { trKeys } from '@/i18n';
import type { Confirmation } from '@/store/confirmation';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { OrderConfirmationDetails } from './OrderConfirmationDetails';

/** Whoever presses "back" sooner has lost patience with his order, and would close its confirmation unread. */
const glance = 1500;

function Screen(props: StyledScreenProps & Confirmation) {
  const { updateScreenStyle } = props;
  useEffect(() => {
    const timer = setTimeout(() => updateScreenStyle({ skipBackhandler: false }), glance);
    return () => clearTimeout(timer);
  }, [updateScreenStyle]);
  return (
    <ScreenWrapper>
      <OrderConfirmationDetails {...props} />
    </ScreenWrapper>
  );
}

export const OrderConfirmationDetailsScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  // The bag may still be open below.
  dismissAllModals: true,
  skipBackhandler: true,
  accessibilityHeaderTitle: trKeys.Screens.OrderConfirmationDetailsScreen,
});
