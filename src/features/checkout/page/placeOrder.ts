import { isCartContainsEGiftCard } from '@/commerce/entries';
import { hasRunOut } from '@/commerce/reservations';
import { createAndLogVellsError } from '@/core/errors';
import { cartAbandonmentEnabled, checkoutAbandonmentEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { tr, trKeys } from '@/i18n';
import { actionCreators, chainActionCreators, type Dispatch, getState } from '@/store';
import { reportOrder } from '@/store/checkoutEvents';
import { type Confirmation, confirmationOf, readPurchase } from '@/store/confirmation';
import { gatherPickups, hasChanged, isAsShown } from '@/store/flows/bagComparison';
import { mayPay } from '@/ui/purchase/lastOrder';
import { checkoutEdition } from '../editions';
import type { Tools } from '../editions/types';
import type { Checkout } from '../model/checkout';
import { type Outcome, paymentWayFor, type Secret } from '../payments/types';
import { removeGiftCardAndAfterpay } from './agreements';
import { emptyBagError } from './emptyBagError';

/** The overview shows them. An attempt that begins anew begins without them. */
const shown = ['fetchCart', 'setShippingAddress', 'setBillingAddress', 'setSavedPaymentInfo', 'reserveItems'] as const;
/** The bag shows them, too. */
const ofWallets = ['placeApplePayOrder', 'placeGooglePayOrder'] as const;

export function clearErrors(dispatch: Dispatch) {
  const { requests } = getState().cart;
  // An address that is still being saved keeps the next checkout waiting, too.
  const failed = shown.filter((request) => requests[request].error);
  for (const request of [...failed, ...ofWallets]) actionCreators.cart[request].init(dispatch);
}

export const canOrder = (checkout: Checkout) => {
  const { isComplete, payments } = checkoutEdition();
  return isComplete(checkout) && paymentWayFor(payments, checkout.paymentMode).isReady(checkout);
};

/**
 * What was set aside too long ago is set aside anew: others may have bought it meanwhile. Nobody is sent back to the bag for
 * that, where he would lose his greeting, his gift card and what he has agreed to.
 */
async function whyNotReserved({ dispatch, read, reserve }: Tools) {
  const isHeld = () => checkoutEdition().isReserved(read()) && !hasRunOut(read().reservationDetails);
  if (!isHeld()) await reserve().catch(ignore);
  if (isHeld()) return undefined;
  const { reservationFailure } = read();
  if (reservationFailure) return reservationFailure;
  actionCreators.cart.setReservationDetails(dispatch, undefined);
  const error = createAndLogVellsError({ devNote: 'reached timeout threshold', errorType: 'ReservationFailed' });
  actionCreators.cart.reserveItems.fail(dispatch, error);
  return error;
}

/** The shopper decides anew. What he has agreed to, and what is set aside, was for the bag as it was. */
export async function showChange({ dispatch, reserve }: Tools) {
  await removeGiftCardAndAfterpay(dispatch);
  const { fetchCart, setDeliveryModes } = chainActionCreators().cart;
  await fetchCart(dispatch);
  // A parcel is free from a certain total on.
  await setDeliveryModes(dispatch).catch(ignore);
  const reason = emptyBagError();
  if (reason) throw reason;
  await gatherPickups(dispatch);
  await checkoutEdition().agreeAnew?.(dispatch);
  await reserve().catch(ignore);
  return { refusal: tr.string(trKeys.Error.BAG_CHANGED) };
}

type Done = { confirmation: Confirmation; track: () => unknown };

/**
 * One press of the button. Nothing if it could not begin, or if the shopper has turned back. `agreed`: the bag that he has
 * seen. `tellOfLast` hears of an earlier press that has ordered after all.
 */
export async function placeOrder(
  tools: Tools,
  agreed: Checkout['cart'],
  secret: Secret | undefined,
  tellOfLast: (confirmation: Confirmation) => void,
): Promise<Done | Exclude<Outcome, { order: unknown }>> {
  const { dispatch, read } = tools;
  const { payments } = checkoutEdition();
  // An order empties the store's bag: this copy is used to the end.
  let checkout = read();
  if (!(await mayPay(dispatch, tellOfLast))) return undefined;
  // It may have been read anew since the checkout was opened.
  const gone = emptyBagError();
  if (gone) throw gone;
  const way = paymentWayFor(payments, checkout.paymentMode);
  if (!canOrder(checkout)) return undefined;
  if (!way.reservesItself && !isCartContainsEGiftCard(checkout.entries)) {
    const reason = await whyNotReserved(tools);
    if (reason) return { refusal: reason.uiMessage };
    checkout = read();
    // A store that has the last one may not send it as fast.
    if (!canOrder(checkout)) return { refusal: tr.string(trKeys.Error.BAG_CHANGED) };
  }
  const isOrdering = !way.needsSecret || secret !== undefined;
  // A wallet's sheet names its own total.
  if (isOrdering && !way.reservesItself && !(await isAsShown(agreed))) return showChange(tools);

  if (cartAbandonmentEnabled()) actionCreators.abandonment.removeCartItem(dispatch);
  if (checkoutAbandonmentEnabled()) actionCreators.abandonment.removeCheckout(dispatch);
  clearErrors(dispatch);
  const purchase = readPurchase();
  const outcome = await way.place(dispatch, checkout, secret);
  // Whoever was at his bank for a bag that is another one by now hears from the shop only that nothing was paid.
  const isRefused = outcome && 'refusal' in outcome;
  if (isRefused && !way.reservesItself && (await hasChanged(agreed))) return showChange(tools);
  if (!outcome || !('order' in outcome)) return outcome;
  const { order, reservationDetails = checkout.reservationDetails } = outcome;
  const confirmation = confirmationOf(purchase, order, reservationDetails);
  return { confirmation, track: () => reportOrder(confirmation.order, checkout) };
}
