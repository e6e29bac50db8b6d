import { createAndLogVellsError, isOwnChoice, messageOf } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { rememberPerson } from '@/core/person';
import { onlyOnce } from '@/core/waiting';
import { type Attempt, isPaying } from '@/data/ledger';
import { findOpenPayment, leaveBank } from '@/data/openPayment';
import { tr, trKeys } from '@/i18n';
import type { PlacedOrder } from '@/records/order';
import { chainActionCreators, type Dispatch, getState } from '@/store';
import { clearMarkers } from '@/store/abandonment';
import { trackOrderConfirmation } from '@/store/checkoutEvents';
import { type Confirmation, confirmationOf, readPurchase } from '@/store/confirmation';
import { showChoicePopup } from '../popups';
import { ToastNotification } from '../toast';

type Tell = (confirmation: Confirmation) => unknown;

const show: Tell = (passProps) => navShowModal({ name: 'OrderConfirmationDetailsScreen', passProps });

/** Shows the order that `find` gives. Fails where the payment was refused. */
async function showOrder(dispatch: Dispatch, tell: Tell, find: () => Promise<PlacedOrder | undefined>) {
  const isSamePerson = rememberPerson();
  const order = await find();
  if (!order || !isSamePerson()) return false;
  clearMarkers(dispatch);
  const purchase = readPurchase(order);
  trackOrderConfirmation(order, purchase.emailID);
  await tell(confirmationOf(purchase, order));
  // What was ordered is still on the screens below.
  chainActionCreators().cart.fetchCart(dispatch).catch(ignore);
  return true;
}

/** Whoever asks while somebody looks gets the same answer, and the shopper one confirmation. */
const look = onlyOnce((dispatch: Dispatch, tell: Tell = show) =>
  showOrder(dispatch, tell, () => chainActionCreators().cart.settlePayment(dispatch)),
);

function explain(refusal: unknown) {
  const message = messageOf(refusal);
  if (message) ToastNotification(message, 'negative');
}

/** Nobody can tell how the last payment has ended, so he decides. Gives whether he pays anew. */
const decide = onlyOnce(async (dispatch: Dispatch, { bankPage }: Attempt, tell: Tell = show) => {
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
 * Tells the shopper of his last order, if its answer was lost or the app was ended over it. `seesNothing`: he has an empty
 * bag before him, without a way to pay that he could press. What he misses there may wait at his bank.
 */
export async function tellOfLastOrder(dispatch: Dispatch, seesNothing = () => false): Promise<void> {
  // The first tab would take the place of what shows over a start. Whoever starts looks for himself then.
  if (!getState().appGlobal.isAppReady || (await look(dispatch).catch(explain)) || !seesNothing()) return;
  const open = await findOpenPayment();
  if (open?.bankPage && open.guid !== getState().cart.data.guid) await decide(dispatch, open);
}

/**
 * May a payment begin? Ask before anything opens that may cost money. False: the shopper sees the order of the last one now,
 * or has gone back to it. `tell`: for a popup, which an order ends.
 */
export async function mayPay(dispatch: Dispatch, tell?: Tell): Promise<boolean> {
  leaveBank();
  const hasOrdered = await look(dispatch, tell).catch((refusal) => {
    if (isOwnChoice(refusal)) throw refusal;
    return false;
  });
  if (hasOrdered) return false;
  // Whoever has left the bag over a wallet's payment, and is back there, would pay a second time.
  if (isPaying()) throw createAndLogVellsError({ devNote: 'Still paying', errorType: 'PaymentUnsettled' });
  const open = await findOpenPayment();
  return !open || decide(dispatch, open, tell);
}
