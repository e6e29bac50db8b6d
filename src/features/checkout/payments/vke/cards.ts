import { encryptCardData } from '@/commerce/adyen';
import { validateExpiration } from '@/commerce/cards';
import { createAndLogVellsError } from '@/core/errors';
import type { AdyenCardInfo } from '@/data/vke/adyen';
import type { PaymentInfo } from '@/records/payment';
import { type Dispatch, vkeFlows } from '@/store';
import type { Checkout } from '../../model/checkout';
import { isBagCardSaved } from '../../model/savedCards';
import { trackPayment } from '../events';
import { setSavedCard } from '../savedCard';
import type { OrderOutcome, PaymentHandler } from '../types';
import {
  isFormFilledIn,
  openProviderForm,
  type ProviderForm,
  throwUnlessCancelled,
  withCurrentBillingAddress,
} from './forms';

async function pay(
  dispatch: Dispatch,
  checkout: Checkout,
  card: AdyenCardInfo,
  saved?: PaymentInfo,
): Promise<OrderOutcome> {
  const order = await vkeFlows.cart.placeAdyenOrder(dispatch, card, saved);
  if (!order) return throwUnlessCancelled(dispatch, checkout);
  trackPayment(checkout);
  return { order };
}

/**
 * Pays with the saved card of the bag. The payment provider stores the card, but not its security code, so the shopper
 * must enter the code for each order.
 */
export const savedCardPayment: PaymentHandler = {
  onContinue: setSavedCard,
  /**
   * When a member removes a card, the payment provider deletes it, but the bag still has a copy. An order with this
   * copy would always be refused, so the card must also be in the list of saved cards.
   */
  isReady(checkout) {
    const { areCardsKnown, cart } = checkout;
    const { paymentInfo } = cart;
    const isKept = isBagCardSaved(checkout) || !areCardsKnown;
    return Boolean(paymentInfo?.cardNumber) && isKept && validateExpiration(paymentInfo ?? {});
  },
  needsSecret: true,
  async placeOrder(dispatch, checkout, secret) {
    const { paymentInfo } = checkout.cart;
    if (!paymentInfo) throw createAndLogVellsError({ devNote: 'Missing: paymentInfo' });
    if (!secret || !('cvNumber' in secret)) return { ask: { step: 'securityCode' } };
    const { encryptedSecurityCode } = await encryptCardData({ securityCode: secret.cvNumber });
    return pay(dispatch, checkout, { expressCvv: encryptedSecurityCode }, paymentInfo);
  },
};

export const createCardPayment = (form: ProviderForm): PaymentHandler => ({
  onTap: openProviderForm(form),
  isReady: (checkout) => isFormFilledIn(checkout, form),
  async placeOrder(dispatch, checkout) {
    if (!checkout.adyenCardInfo) throw createAndLogVellsError({ devNote: 'Missing: adyenCardInfo' });
    return pay(dispatch, checkout, withCurrentBillingAddress(checkout));
  },
});
