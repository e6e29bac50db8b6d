import { isKlarnaForPickupPoint } from '@/commerce/payment';
import { vkeFlows } from '@/store';
import type { PaymentHandler } from '../types';
import {
  isFormFilledIn,
  openProviderForm,
  type ProviderForm,
  pickBillingFields,
  throwUnlessCancelled,
  withCurrentBillingAddress,
} from './forms';

/**
 * A payment method with a page of a bank or another company, which opens after a press on the order button. `form`: the
 * form in which the shopper first chooses a bank.
 */
export const createRedirectPayment = (mode: string, form?: ProviderForm): PaymentHandler => ({
  onTap: form && openProviderForm(form),
  isReady: (checkout) =>
    pickBillingFields(checkout.adyenCardInfo).billToStreet1 !== undefined &&
    (!form || isFormFilledIn(checkout, form)) &&
    !isKlarnaForPickupPoint(mode, checkout.cart.deliveryAddress),
  async placeOrder(dispatch, checkout) {
    const info = withCurrentBillingAddress(checkout);
    // Leaves out a card that was entered before, because the company behind this page must not get its data.
    const infoToSend = form ? info : pickBillingFields(info);
    const order = await vkeFlows.cart.placeAdyenHostedPaymentPageOrder(dispatch, infoToSend, mode);
    return order ? { order } : throwUnlessCancelled(dispatch, checkout);
  },
});
