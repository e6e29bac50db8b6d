import { isCartContainsEGiftCard } from '@/commerce/entries';
import { hasReservationExpired } from '@/commerce/reservations';
import { createAndLogVellsError } from '@/core/errors';
import { cartAbandonmentEnabled, checkoutAbandonmentEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { tr, trKeys } from '@/i18n';
import { actionCreators, chainActionCreators, type Dispatch, getState } from '@/store';
import { reportOrder } from '@/store/checkoutEvents';
import { type Confirmation, createConfirmation, readConfirmationData } from '@/store/confirmation';
import { hasBagChanged, isBagAsShown, movePickupsToOneStore } from '@/store/flows/bagComparison';
import { mayPay } from '@/ui/purchase/lastOrder';
import { checkoutEdition } from '../editions';
import type { CheckoutTools } from '../editions/types';
import type { Checkout } from '../model/checkout';
import { type CardSecret, getPaymentHandler, type OrderOutcome } from '../payments/types';
import { findEmptyBagError } from './findEmptyBagError';
import { removeGiftCardAndAfterpay } from './removeGiftCardAndAfterpay';

/** The overview shows the errors of these requests. A new attempt clears them. */
const requestsOnOverview = [
  'fetchCart',
  'setShippingAddress',
  'setBillingAddress',
  'setSavedPaymentInfo',
  'reserveItems',
] as const;
/** The bag shows the errors of these requests above its payment buttons. */
const walletRequests = ['placeApplePayOrder', 'placeGooglePayOrder'] as const;

export function clearCheckoutErrors(dispatch: Dispatch) {
  const { requests } = getState().cart;
  // Only failed requests are cleared. If an address is still being saved, the next checkout must also wait for that
  // request.
  const failed = requestsOnOverview.filter((request) => requests[request].error);
  for (const request of [...failed, ...walletRequests]) actionCreators.cart[request].init(dispatch);
}

export const canOrder = (checkout: Checkout) => {
  const { isComplete, payments } = checkoutEdition();
  return isComplete(checkout) && getPaymentHandler(payments, checkout.paymentMode).isReady(checkout);
};

/**
 * If the reservation has expired, reserves the bag again, because other shoppers may have bought the products in the
 * meantime. Returns the error if that fails. The shopper stays in the checkout, because a return to the bag would
 * delete the gift message, the gift card and approved payments.
 */
async function renewReservation({ dispatch, getCheckout, reserve }: CheckoutTools) {
  const isHeld = () =>
    checkoutEdition().isReserved(getCheckout()) && !hasReservationExpired(getCheckout().reservationDetails);
  if (!isHeld()) await reserve().catch(ignore);
  if (isHeld()) return undefined;
  const { reservationFailure } = getCheckout();
  if (reservationFailure) return reservationFailure;
  actionCreators.cart.setReservationDetails(dispatch, undefined);
  const error = createAndLogVellsError({ devNote: 'reached timeout threshold', errorType: 'ReservationFailed' });
  actionCreators.cart.reserveItems.fail(dispatch, error);
  return error;
}

/**
 * Shows the changed bag, so that the shopper can decide again. Approved payments for the old bag are removed, and the
 * reservation is renewed.
 */
export async function showChangedBag({ dispatch, reserve }: CheckoutTools) {
  await removeGiftCardAndAfterpay(dispatch);
  const { fetchCart, setDeliveryModes } = chainActionCreators().cart;
  await fetchCart(dispatch);
  // Delivery is free above a certain total, so its cost may have changed.
  await setDeliveryModes(dispatch).catch(ignore);
  const reason = findEmptyBagError();
  if (reason) throw reason;
  await movePickupsToOneStore(dispatch);
  await checkoutEdition().confirmPaymentMethod?.(dispatch);
  await reserve().catch(ignore);
  return { refusal: tr.string(trKeys.Error.BAG_CHANGED) };
}

type OrderResult = { confirmation: Confirmation; track: () => unknown };

/**
 * Handles one press of the order button. Resolves to `undefined` if the order cannot start or the shopper has
 * cancelled. `acceptedBag`: the bag that the shopper has seen. `showConfirmation`: called if an earlier press has
 * placed an order after all.
 */
export async function placeOrder(
  tools: CheckoutTools,
  acceptedBag: Checkout['cart'],
  secret: CardSecret | undefined,
  showConfirmation: (confirmation: Confirmation) => void,
): Promise<OrderResult | Exclude<OrderOutcome, { order: unknown }>> {
  const { dispatch, getCheckout } = tools;
  const { payments } = checkoutEdition();
  // An order empties the bag in the app state, so this copy is used until the end.
  let checkout = getCheckout();
  if (!(await mayPay(dispatch, showConfirmation))) return undefined;
  // The bag may have been read again since the checkout opened, and may be empty now.
  const emptyBagError = findEmptyBagError();
  if (emptyBagError) throw emptyBagError;
  const handler = getPaymentHandler(payments, checkout.paymentMode);
  if (!canOrder(checkout)) return undefined;
  if (!handler.reservesItself && !isCartContainsEGiftCard(checkout.entries)) {
    const reason = await renewReservation(tools);
    if (reason) return { refusal: reason.uiMessage };
    checkout = getCheckout();
    // The new reservation may show that only a store still has a product. Shipping from a store may be too slow for the
    // selected delivery mode, and the shopper must then choose another mode first.
    if (!canOrder(checkout)) return { refusal: tr.string(trKeys.Error.BAG_CHANGED) };
  }
  const isOrdering = !handler.needsSecret || secret !== undefined;
  // Before an order, the bag must still be the one that the shopper has seen. Wallet payments check this themselves.
  if (isOrdering && !handler.reservesItself && !(await isBagAsShown(acceptedBag))) return showChangedBag(tools);

  if (cartAbandonmentEnabled()) actionCreators.abandonment.removeCartItem(dispatch);
  if (checkoutAbandonmentEnabled()) actionCreators.abandonment.removeCheckout(dispatch);
  clearCheckoutErrors(dispatch);
  const purchase = readConfirmationData();
  const outcome = await handler.placeOrder(dispatch, checkout, secret);
  // If the bag has changed while the shopper was at the bank, the shop only says that the payment failed. The shopper
  // must see the change instead.
  const isRefused = outcome && 'refusal' in outcome;
  if (isRefused && !handler.reservesItself && (await hasBagChanged(acceptedBag))) return showChangedBag(tools);
  if (!outcome || !('order' in outcome)) return outcome;
  const { order, reservationDetails = checkout.reservationDetails } = outcome;
  const confirmation = createConfirmation(purchase, order, reservationDetails);
  return { confirmation, track: () => reportOrder(confirmation.order, checkout) };
}
