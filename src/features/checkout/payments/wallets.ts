import { CART_TYPE } from '@/commerce/entries';
import { PaymentMode } from '@/commerce/payment';
import { applePaySupported, googlePaySupported } from '@/commerce/walletSupport';
import { ignore } from '@/core/ignore';
import { chainActionCreators, type Dispatch, getState } from '@/store';
import { PaymentMethodTypes, trackApplePayAppearance } from '@/store/checkoutEvents';
import type { Checkout } from '../model/checkout';
import { trackChoice } from './events';
import type { Outcome, PaymentWay } from './types';

/** A wallet brings an address of its own. Where it has not paid, the bag gets back the one it had, or the member's. */
async function giveBackAddress(dispatch: Dispatch, { cart: { deliveryAddress }, cartType }: Checkout) {
  const { addresses, cart } = chainActionCreators();
  const now = getState().cart.data.deliveryAddress;
  if (cartType === CART_TYPE.BOPIS_ONLY || (now && now.id === deliveryAddress?.id)) return;
  const { addresses: saved = [] } = await addresses.fetchSavedAddresses(dispatch);
  const address = saved.find(({ id }) => id === deliveryAddress?.id) ?? saved.find((known) => known.defaultAddress);
  if (address) await cart.setShippingAddress(dispatch, { address });
}

async function payWith(
  request: 'placeApplePayOrder' | 'placeGooglePayOrder',
  paymentMethod: string,
  dispatch: Dispatch,
  checkout: Checkout,
): Promise<Outcome> {
  const placed = await chainActionCreators()
    .cart[request](dispatch)
    .catch(async (error) => {
      // In words that belong to the wallet.
      const told = getState().cart.requests[request].error ?? error;
      await giveBackAddress(dispatch, checkout).catch(ignore);
      throw told;
    });
  if (placed) {
    const { reservationDetails, ...order } = placed;
    return { order: { ...order, paymentMethod }, reservationDetails };
  }
  await giveBackAddress(dispatch, checkout).catch(ignore);
  return undefined;
}

export const applePay: PaymentWay = {
  async choose({ read }) {
    trackChoice(read(), PaymentMethodTypes.ApplePay);
    return true;
  },
  isReady: ({ shop }) => applePaySupported(shop.applepayEnabled),
  place(dispatch, checkout) {
    if (checkout.entries.length > 0) trackApplePayAppearance(checkout.entries);
    return payWith('placeApplePayOrder', PaymentMode.apple, dispatch, checkout);
  },
  reservesItself: true,
};

export const googlePay: PaymentWay = {
  async choose({ read }) {
    trackChoice(read(), PaymentMethodTypes.GooglePay);
    return true;
  },
  isReady: googlePaySupported,
  place: (dispatch, checkout) => payWith('placeGooglePayOrder', PaymentMode.googlePay, dispatch, checkout),
  reservesItself: true,
};
