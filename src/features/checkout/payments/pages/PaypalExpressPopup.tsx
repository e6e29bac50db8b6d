import type { PopupContent, PopupProps } from '@/ui/popups';
import { PaypalWebviewContainer } from './PaypalWebview';

/** PayPal's pages, if the shopper opens them directly from the bag. */
export const PaypalExpressPopup: PopupContent<PopupProps<'PaypalExpressPopup'>> = ({ setPaypalError, dismiss }) => (
  <PaypalWebviewContainer
    isExpress
    onGoToOverview={() => dismiss({ completed: true })}
    setPaypalError={(error) => {
      setPaypalError(error);
      dismiss({ completed: true });
    }}
  />
);
