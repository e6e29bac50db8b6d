import { CART_TYPE } from '@/commerce/entries';
import { hasDeliveryAddress } from '@/commerce/gifts';
import { PaymentMode } from '@/commerce/payment';
import { VellsClient } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import { readPlacedOrder } from '@/data/placedOrders';
import { tr, trKeys } from '@/i18n';
import { actionCreators, vkaFlows } from '@/store';
import { PaymentMethodTypes } from '@/store/checkoutEvents';
import { isPickupComplete } from '../../model/americanRules';
import type { Checkout } from '../../model/checkout';
import { trackPayment, trackPaymentChoice } from '../events';
import type { PaymentHandler } from '../types';

const { cart, user } = vkaFlows;

/** Afterpay needs the name and the address of the buyer. */
const isBuyerKnown = (checkout: Checkout) =>
  (checkout.cartType === CART_TYPE.SHIP_ONLY || isPickupComplete(checkout)) &&
  (checkout.cartType === CART_TYPE.BOPIS_ONLY || hasDeliveryAddress(checkout.cart));

export const afterpay: PaymentHandler = {
  continuesOnTap: true,
  async onContinue({ dispatch, getCheckout }) {
    const checkout = getCheckout();
    if (!isBuyerKnown(checkout)) return { refusal: tr.string(trKeys.Checkout.AFTER_PAY_SHIPPING_ERROR).trim() };
    // The shopper has not yet approved the new payment, so Afterpay is deselected until then.
    if (checkout.paymentMode === PaymentMode.afterPay)
      actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
    await user.afterPayCreateOrder(dispatch);
    trackPaymentChoice(checkout, PaymentMethodTypes.AfterPay);
    return { step: 'payPage', provider: 'afterPay' };
  },
  // The loan is only valid for the total that it was approved for.
  isReady: ({ afterPayToken, afterPayTotal, cart }) =>
    Boolean(afterPayToken) && afterPayTotal === cart.totalPriceWithTax?.value,
  async placeOrder(dispatch, checkout) {
    const { afterPayToken: token } = checkout;
    if (!token) throw createAndLogVellsError({ devNote: 'Missing: afterPayToken' });
    const { merchantReference: code } = await cart.afterPayCapturePayment(dispatch, { token });
    const order = await readPlacedOrder(VellsClient.getInstance(), code);
    trackPayment(checkout);
    // Empties the bag in the app state, so that it cannot be ordered again.
    actionCreators.cart.init(dispatch);
    return { order: { ...order, paymentMethod: PaymentMode.afterPay } };
  },
};
