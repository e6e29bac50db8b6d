import { isKlarnaForPickupPoint } from '@/commerce/payment';
import { vkeFlows } from '@/store';
import type { PaymentWay } from '../types';
import { askFor, billOf, type Form, isEntered, whyNotPaid, withBill } from './forms';

/**
 * A payment method with a page of a bank or another company, which opens after the order was created. `form`: asks for
 * the bank before that.
 */
export const paidOnPage = (mode: string, form?: Form): PaymentWay => ({
  choose: form && askFor(form),
  needsBilling: true,
  isReady: (checkout) =>
    billOf(checkout.adyenCardInfo).billToStreet1 !== undefined &&
    (!form || isEntered(checkout, form)) &&
    !isKlarnaForPickupPoint(mode, checkout.cart.deliveryAddress),
  async place(dispatch, checkout) {
    const info = withBill(checkout);
    // Leaves out a card that was entered before, because this company must not get its data.
    const sent = form ? info : billOf(info);
    const order = await vkeFlows.cart.placeAdyenHostedPaymentPageOrder(dispatch, sent, mode);
    return order ? { order } : whyNotPaid(dispatch, checkout);
  },
});
