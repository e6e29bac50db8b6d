import type { Confirmation } from '@/store/confirmation';
import { NotBuilt } from '@/ui/NotBuilt';
import type { PopupContent, PopupProps } from '@/ui/popups';

/** From the bag to the order, in all editions. */
export const CheckoutPopupContainer: PopupContent<PopupProps<'CheckoutPopupContainer'>, Confirmation> = () => (
  <NotBuilt name="CheckoutPopupContainer" />
);
