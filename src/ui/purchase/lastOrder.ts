import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { rememberPerson } from '@/core/person';
import { onlyOnce } from '@/core/waiting';
import { isPaying } from '@/data/ledger';
import { tr, trKeys } from '@/i18n';
import type { PlacedOrder } from '@/records/order';
import { chainActionCreators, type Dispatch, getState } from '@/store';
import { clearMarkers } from '@/store/abandonment';
import { trackOrderConfirmation } from '@/store/checkoutEvents';
import { type Confirmation, confirmationOf, readPurchase } from '@/store/confirmation';
import { isOpenForBag, leaveBank } from '@/store/flows/lastOrder';
import { showConfirmPopup } from '../popups';
import { ToastNotification } from '../toast';

type Tell = (confirmation: Confirmation) => unknown;

const show: Tell = (passProps) => navShowModal({ name: 'OrderConfirmationDetailsScreen', passProps });

async function confirm(dispatch: Dispatch, order: PlacedOrder, tell: Tell) {
  clearMarkers(dispatch);
  const purchase = readPurchase(order);
  trackOrderConfirmation(order, purchase.emailID);
  await tell(confirmationOf(purchase, order));
  // What was ordered is still on the screens below.
  chainActionCreators().cart.fetchCart(dispatch).catch(ignore);
}

/** Whoever asks while somebody looks gets the same answer, and the shopper one confirmation. */
const look = onlyOnce(async (dispatch: Dispatch, tell: Tell = show) => {
  const isSamePerson = rememberPerson();
  const end = await chainActionCreators().cart.settlePayment(dispatch);
  if (!end || !isSamePerson()) return undefined;
  if ('order' in end) await confirm(dispatch, end.order, tell);
  return end;
});

/** Two payments for one bag must never be open: the shopper ends the first one where it is. */
const offerWayBack = onlyOnce(async (dispatch: Dispatch, tell: Tell = show) => {
  const isSamePerson = rememberPerson();
  const { Checkout, Common } = trKeys;
  const isGoingBack = await showConfirmPopup({
    message: tr.string(Checkout.PAYMENT_OPEN),
    subMessage: tr.string((await isOpenForBag()) ? Checkout.PAYMENT_OPEN_HINT : Checkout.PAYMENT_OPEN_OTHER_BAG),
    confirmText: tr.string(Checkout.PAYMENT_GO_BACK),
    cancelText: tr.string(Common.NOT_NOW),
  });
  if (!isGoingBack || !isSamePerson()) return;
  const end = await chainActionCreators().cart.returnToBank(dispatch);
  if (!isSamePerson()) return;
  if (end && 'order' in end) {
    await confirm(dispatch, end.order, tell);
    return;
  }
  if (end) ToastNotification(end.refusal, 'negative');
  // What was kept back for that payment may be in the bag again.
  chainActionCreators().cart.fetchCart(dispatch).catch(ignore);
});

/**
 * Tells the shopper how his last order has ended, if its answer was lost or the app was ended over it. As long as nobody
 * can tell, the next look tries again. `seesNothing`: he has his empty bag before him, and what he misses may wait at his
 * bank.
 */
export async function tellOfLastOrder(dispatch: Dispatch, seesNothing = () => false): Promise<void> {
  // The first tab would take the place of what shows over a start. Whoever starts looks for himself then.
  if (!getState().appGlobal.isAppReady) return;
  const end = await look(dispatch)
    .catch(async (error: VellsException) => {
      if (error.errorType === 'PaymentOpen' && seesNothing() && (await isOpenForBag())) await offerWayBack(dispatch);
      return undefined;
    })
    .catch(ignore);
  if (end && 'refusal' in end) ToastNotification(end.refusal, 'negative');
}

/**
 * May a payment begin? Ask before anything opens that may cost money. False: the last one has become an order after all,
 * which the shopper sees now, or it was still open, and he was offered to end it. Fails, in words for him, as long as
 * nobody can tell how the last one has ended. `tell`: for a popup, which an order ends.
 */
export async function mayPay(dispatch: Dispatch, tell?: Tell): Promise<boolean> {
  leaveBank();
  try {
    const end = await look(dispatch, tell);
    if (end && 'order' in end) return false;
    // Whoever has left the bag over a wallet's payment, and is back there, would pay a second time.
    if (isPaying()) throw createAndLogVellsError({ devNote: 'Still paying', errorType: 'PaymentUnsettled' });
    return true;
  } catch (error) {
    if ((error as VellsException).errorType !== 'PaymentOpen') throw error;
    await offerWayBack(dispatch, tell);
    return false;
  }
}
