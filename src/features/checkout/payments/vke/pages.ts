import { isKlarnaForPickupPoint } from '@/commerce/payment';
import { vkeFlows } from '@/store';
import type { PaymentWay } from '../types';
import { askFor, billOf, type Form, isEntered, whyNotPaid, withBill } from './forms';

/** The page of a bank or of another company opens once the order is placed. `form`: which bank, is asked before. */
export const paidOnPage = (mode: string, form?: Form): PaymentWay => ({
  choose: form && askFor(form),
  needsBilling: true,
  isReady: (checkout) =>
    billOf(checkout.adyenCardInfo).billToStreet1 !== undefined &&
    (!form || isEntered(checkout, form)) &&
    !isKlarnaForPickupPoint(mode, checkout.cart.deliveryAddress),
  async place(dispatch, checkout) {
    const info = withBill(checkout);
    // A card that was entered before is none of this company's business.
    const sent = form ? info : billOf(info);
    const order = await vkeFlows.cart.placeAdyenHostedPaymentPageOrder(dispatch, sent, mode);
    return order ? { order } : whyNotPaid(dispatch, checkout);
  },
});
