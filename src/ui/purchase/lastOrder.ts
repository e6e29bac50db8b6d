import { createAndLogVellsError, isUserCancelled, messageOf } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { rememberPerson } from '@/core/person';
import { singleFlight } from '@/core/waiting';
import { findOpenPayment, stopWaitingForBank } from '@/data/openPayment';
import { type Attempt, isPaying } from '@/data/paymentRecord';
import { tr, trKeys } from '@/i18n';
import type { PlacedOrder } from '@/records/order';
import { chainActionCreators, type Dispatch, getState } from '@/store';
import { clearAbandonment } from '@/store/abandonment';
import { trackOrderConfirmation } from '@/store/checkoutEvents';
import { type Confirmation, confirmationOf, readPurchase } from '@/store/confirmation';
import { showChoicePopup } from '../popups';
import { ToastNotification } from '../toast';

type Tell = (confirmation: Confirmation) => unknown;

const show: Tell = (passProps) => navShowModal({ name: 'OrderConfirmationDetailsScreen', passProps });

/** Shows the order that `find` gives. Fails where the payment was refused. */
async function showOrder(dispatch: Dispatch, tell: Tell, find: () => Promise<PlacedOrder | undefined>) {
  const isSamePerson = rememberPerson();
  // Read before `find`, which empties the bag and its delivery modes.
  const { deliveryModes } = readPurchase();
  const order = await find();
  if (!order || !isSamePerson()) return false;
  clearAbandonment(dispatch);
  const purchase = { ...readPurchase(order), deliveryModes };
  trackOrderConfirmation(order, purchase.emailID);
  await tell(confirmationOf(purchase, order));
  // What was ordered is still on the screens below.
  chainActionCreators().cart.fetchCart(dispatch).catch(ignore);
  return true;
}

/** Whoever asks while somebody looks gets the same answer, and the shopper one confirmation. */
const showLastOrder = singleFlight((dispatch: Dispatch, tell: Tell = show) =>
  showOrder(dispatch, tell, () => chainActionCreators().cart.settlePayment(dispatch)),
);

function explain(refusal: unknown) {
  const message = messageOf(refusal);
  if (message) ToastNotification(message, 'negative');
}

/** Nobody can tell how the last payment has ended, so he decides. Gives whether he pays anew. */
const askToPayAgain = singleFlight(async (dispatch: Dispatch, { bankPage }: Attempt, tell: Tell = show) => {
  const isSamePerson = rememberPerson();
  const { Checkout, Common } = trKeys;
  const isCareful = await showChoicePopup({
    message: tr.string(Checkout.PAYMENT_OPEN),
    subMessage: tr.string(Checkout.PAYMENT_OPEN_HINT),
    confirmText: tr.string(bankPage ? Checkout.PAYMENT_GO_BACK : Common.NOT_NOW),
    cancelText: tr.string(Checkout.PAYMENT_AGAIN),
  });
  if (!isSamePerson()) return false;
  const goBack = () => chainActionCreators().cart.returnToBank(dispatch);
  if (isCareful && bankPage) await showOrder(dispatch, tell, goBack).catch(explain);
  if (isCareful !== false) return false;
  await chainActionCreators().cart.forgetPayment(dispatch);
  return isSamePerson();
});

/**
 * Shows the confirmation of an order whose answer was lost, or whose app was ended before the shopper saw it.
 * `isEmptyBagInView`: the shopper sees an empty bag and cannot press a payment button, but an open payment may still be
 * waiting on the bank's page.
 */
export async function showUnseenOrder(dispatch: Dispatch, isEmptyBagInView = () => false): Promise<void> {
  // The first tab would take the place of what shows over a start. Whoever starts looks for himself then.
  if (!getState().appGlobal.isAppReady || (await showLastOrder(dispatch).catch(explain)) || !isEmptyBagInView()) return;
  const open = await findOpenPayment();
  if (open?.bankPage && open.guid !== getState().cart.data.guid) await askToPayAgain(dispatch, open);
}

/**
 * May a payment begin? Ask before anything opens that may cost money. False: the shopper sees the order of the last one now,
 * or has gone back to it. `tell`: for a popup, which an order ends.
 */
export async function mayPay(dispatch: Dispatch, tell?: Tell): Promise<boolean> {
  stopWaitingForBank();
  const hasOrdered = await showLastOrder(dispatch, tell).catch((refusal) => {
    if (isUserCancelled(refusal)) throw refusal;
    return false;
  });
  if (hasOrdered) return false;
  // Whoever has left the bag over a wallet's payment, and is back there, would pay a second time.
  if (isPaying()) throw createAndLogVellsError({ devNote: 'Still paying', errorType: 'PaymentUnsettled' });
  const open = await findOpenPayment();
  return !open || askToPayAgain(dispatch, open, tell);
}
