import { PaymentMode } from '@/commerce/payment';
import { applePaySupported, googlePaySupported } from '@/commerce/walletSupport';
import { rememberScreen } from '@/core/navigation';
import { chainActionCreators, type Dispatch, getState } from '@/store';
import { PaymentMethodTypes, trackApplePayAppearance } from '@/store/checkoutEvents';
import { findEmptyBagError } from '../page/findEmptyBagError';
import { trackPaymentChoice } from './events';
import type { OrderOutcome, PaymentHandler } from './types';

async function payWithWallet(
  request: 'placeApplePayOrder' | 'placeGooglePayOrder',
  paymentMethod: string,
  dispatch: Dispatch,
): Promise<OrderOutcome> {
  const placed = await chainActionCreators()
    .cart[request](dispatch, rememberScreen())
    .catch((error) => {
      // The bag may have been emptied while the wallet's payment window was open.
      const reason = error.errorType === 'PaymentUnsettled' ? undefined : findEmptyBagError();
      // Prefers the error in the app state, because its text fits the wallet.
      throw reason ?? getState().cart.requests[request].error ?? error;
    });
  if (!placed) return undefined;
  const { reservationDetails, ...order } = placed;
  return { order: { ...order, paymentMethod }, reservationDetails };
}

export const applePay: PaymentHandler = {
  async onTap({ getCheckout }) {
    trackPaymentChoice(getCheckout(), PaymentMethodTypes.ApplePay);
    return true;
  },
  isReady: ({ shop }) => applePaySupported(shop.applepayEnabled),
  placeOrder(dispatch, checkout) {
    if (checkout.entries.length > 0) trackApplePayAppearance(checkout.entries);
    return payWithWallet('placeApplePayOrder', PaymentMode.apple, dispatch);
  },
  reservesItself: true,
};

export const googlePay: PaymentHandler = {
  async onTap({ getCheckout }) {
    trackPaymentChoice(getCheckout(), PaymentMethodTypes.GooglePay);
    return true;
  },
  isReady: googlePaySupported,
  placeOrder: (dispatch) => payWithWallet('placeGooglePayOrder', PaymentMode.googlePay, dispatch),
  reservesItself: true,
};
