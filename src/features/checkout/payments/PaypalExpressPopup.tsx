import { NotBuilt } from '@/ui/NotBuilt';
import type { PopupContent, PopupProps } from '@/ui/popups';

/** PayPal's pages, straight from the bag. */
export const PaypalExpressPopup: PopupContent<PopupProps<'PaypalExpressPopup'>> = () => (
  <NotBuilt name="PaypalExpressPopup" />
);
