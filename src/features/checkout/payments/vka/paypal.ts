import { standardDeliveryMode } from '@/commerce/deliveryModes';
import { isBopisOnlyCart } from '@/commerce/entries';
import { PaymentMode } from '@/commerce/payment';
import { credentialStore } from '@/core/credentialStore';
import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { vkaDataSource } from '@/data';
import { paypalCancelUrl, paypalReturnUrl } from '@/data/paypal';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';
import { actionCreators, type Dispatch, getState, vkaFlows } from '@/store';
import { PaymentMethodTypes } from '@/store/checkoutEvents';
import { refreshCartAndDelivery } from '@/store/flows/delivery';
import type { CartData } from '@/store/slices/cart';
import { trackPaymentChoice } from '../events';
import type { PaymentHandler } from '../types';

const { cart } = vkaFlows;

export const paypal: PaymentHandler = {
  continuesOnTap: true,
  async onContinue({ dispatch, getCheckout }) {
    const checkout = getCheckout();
    trackPaymentChoice(checkout, PaymentMethodTypes.PayPal);
    // The shopper has not yet approved the new payment, so PayPal is deselected until then.
    if (checkout.paymentMode === PaymentMode.paypal)
      actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
    // If this request fails, the step with PayPal's page shows the error.
    await cart.startPaypalFlow(dispatch, {}).catch(ignore);
    return { step: 'payPage', provider: 'paypal' };
  },
  isReady: ({ paypalToken }) => env.app.paypal.supported && Boolean(paypalToken),
  async placeOrder(dispatch, { paypalToken: token }) {
    if (!token) throw createAndLogVellsError({ devNote: 'Missing: paypalToken' });
    try {
      const order = await cart.placePaypalOrder(dispatch, { token });
      return { order: { ...order, paymentMethod: PaymentMode.paypal } };
    } catch (error) {
      // PayPal would decline the same token again. PayPal is deselected, so that the next tap opens its page, where the
      // shopper can choose another card.
      if ((error as VellsException).errorType !== 'PaymentUnsettled')
        actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
      throw error;
    }
  },
};

export const getPaypalPageUrl = (token: string) => `${env.app.paypal.checkoutUrl}/checkoutnow?token=${token}`;

type PaypalAnswer = 'cancelled' | { token: string; payerId: string };

/**
 * PayPal's pages end at a URL of the shop, which contains the shopper's decision. Returns `undefined` for all other
 * URLs.
 */
export function readPaypalAnswer(url: string): PaypalAnswer | undefined {
  if (url.startsWith(paypalCancelUrl())) return 'cancelled';
  if (!url.startsWith(paypalReturnUrl())) return undefined;
  const { searchParams } = new URL(url);
  return { token: searchParams.get('token') ?? '', payerId: searchParams.get('PayerID') ?? '' };
}

/**
 * PayPal payments that start in the bag use standard delivery. If a faster mode was selected, the shopper must not pay
 * for it.
 */
function isFasterDeliverySelected({ deliveryMode, entries }: CartData) {
  return Boolean(deliveryMode) && deliveryMode?.code !== standardDeliveryMode && !isBopisOnlyCart(entries);
}

/** Resolves to the payment method to select. `isExpress`: the payment started in the bag. */
export async function handlePaypalAnswer(dispatch: Dispatch, answer: PaypalAnswer, isExpress = false): Promise<string> {
  if (answer === 'cancelled') {
    vkaDataSource.paypal.cancelPaypalFlow().catch(ignore);
    return PaymentMode.expressAndDefault;
  }
  if (!answer.payerId || answer.token !== getState().cart.paypalToken)
    throw createAndLogVellsError({
      devNote: 'paypal navigation change failed',
      uiMessageOverwrite: tr.string(trKeys.Error.PAYPAL_PAYMENT_FAILED),
    });
  const account = await cart.handlePaypalResponse(dispatch, answer);
  if (account?.paypalUserId) await credentialStore.setPaypalEmail(account.paypalUserId);
  const reading =
    isExpress && isFasterDeliverySelected(getState().cart.data)
      ? cart.setDeliveryMode(dispatch, { modeId: standardDeliveryMode })
      : // PayPal may have provided the bag's first address.
        refreshCartAndDelivery(account, dispatch);
  await reading.catch(ignore);
  return PaymentMode.paypal;
}
