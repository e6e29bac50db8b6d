import { createAndLogVellsError, getShopperMessage, isUserCancelled } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { rememberPerson } from '@/core/person';
import { singleFlight } from '@/core/waiting';
import { findOpenPayment, stopWaitingForBank } from '@/data/openPayment';
import { isPaymentRunning, type PaymentAttempt } from '@/data/paymentRecord';
import { tr, trKeys } from '@/i18n';
import type { PlacedOrder } from '@/records/order';
import { chainActionCreators, type Dispatch, getState } from '@/store';
import { clearAbandonment } from '@/store/abandonment';
import { reportOrder } from '@/store/checkoutEvents';
import { type Confirmation, createConfirmation, readConfirmationData } from '@/store/confirmation';
import { showChoicePopup } from '../popups';
import { ToastNotification } from '../toast';

type ShowConfirmation = (confirmation: Confirmation) => unknown;

const showConfirmationScreen: ShowConfirmation = (passProps) =>
  navShowModal({ name: 'OrderConfirmationDetailsScreen', passProps });

/**
 * Shows the confirmation of the order that `find` resolves to, and resolves to true. Resolves to false if there is no
 * order. Rejects if the payment was refused.
 */
async function showOrder(
  dispatch: Dispatch,
  showConfirmation: ShowConfirmation,
  find: () => Promise<PlacedOrder | undefined>,
) {
  const isSamePerson = rememberPerson();
  // `find` empties the bag and its delivery modes, so they are read first.
  const { deliveryModes } = readConfirmationData();
  const { data: bag } = getState().cart;
  const order = await find();
  if (!order || !isSamePerson()) return false;
  clearAbandonment(dispatch);
  const purchase = { ...readConfirmationData(order), deliveryModes };
  // After an order, the shopper gets a new bag. If the bag is still the same, or was not loaded before, the order is
  // from an earlier bag. Analytics then gets the data of the order and not of the bag.
  const isOrdered = bag.guid !== undefined && getState().cart.data.guid !== bag.guid;
  // The payment method in the app state may be the one for the next order.
  reportOrder(order, { cart: isOrdered ? bag : order, paymentMode: order.paymentMethod });
  await showConfirmation(createConfirmation(purchase, order));
  // The screens below the confirmation still show the ordered products, so the bag is fetched again.
  chainActionCreators().cart.fetchCart(dispatch).catch(ignore);
  return true;
}

/**
 * Looks for the order of the last payment and shows its confirmation. If several callers ask at the same time, the
 * shopper still sees only one confirmation.
 */
const showLastOrder = singleFlight((dispatch: Dispatch, showConfirmation: ShowConfirmation = showConfirmationScreen) =>
  showOrder(dispatch, showConfirmation, () => chainActionCreators().cart.settlePayment(dispatch)),
);

function showRefusal(refusal: unknown) {
  const message = getShopperMessage(refusal);
  if (message) ToastNotification(message, 'negative');
}

/**
 * Asks the shopper whether to pay again, because the outcome of the last payment is unknown. Resolves to true if the
 * shopper wants to.
 */
const askToPayAgain = singleFlight(
  async (
    dispatch: Dispatch,
    { bankPage }: PaymentAttempt,
    showConfirmation: ShowConfirmation = showConfirmationScreen,
  ) => {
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
    if (isCareful && bankPage) await showOrder(dispatch, showConfirmation, goBack).catch(showRefusal);
    if (isCareful !== false) return false;
    await chainActionCreators().cart.forgetPayment(dispatch);
    return isSamePerson();
  },
);

/**
 * Shows the order of the last payment if the shopper has not seen it yet, because its answer was lost or the app was
 * closed. `isEmptyBagInView` returns true if the shopper sees an empty bag. An empty bag has no payment button, so this
 * function then also asks about a payment that may still be open at the bank.
 */
export async function showUnseenOrder(dispatch: Dispatch, isEmptyBagInView = () => false): Promise<void> {
  // While the app starts, its first tab would replace the confirmation. The start-up code calls this function when the
  // app is ready.
  if (!getState().appGlobal.isAppReady) return;
  // A shopper who sees the bag has left the bank's page, so the app stops waiting for the bank. Payment buttons do this
  // through `mayPay`, but an empty bag has no payment button.
  if (isEmptyBagInView()) stopWaitingForBank();
  if ((await showLastOrder(dispatch).catch(showRefusal)) || !isEmptyBagInView()) return;
  const open = await findOpenPayment();
  if (open?.bankPage && open.guid !== getState().cart.data.guid) await askToPayAgain(dispatch, open);
}

/**
 * Resolves to true if a payment may start. Call it before every payment. Resolves to false if the shopper now sees the
 * order of the last payment, has gone back to that payment, or does not want to pay again. `showConfirmation` replaces
 * the confirmation screen, for popups that close after an order.
 */
export async function mayPay(dispatch: Dispatch, showConfirmation?: ShowConfirmation): Promise<boolean> {
  stopWaitingForBank();
  const hasOrdered = await showLastOrder(dispatch, showConfirmation).catch((refusal) => {
    if (isUserCancelled(refusal)) throw refusal;
    return false;
  });
  if (hasOrdered) return false;
  // The shopper may have left the bag during a wallet's payment and come back. A second payment would charge twice.
  if (isPaymentRunning()) throw createAndLogVellsError({ devNote: 'Still paying', errorType: 'PaymentUnsettled' });
  const open = await findOpenPayment();
  return !open || askToPayAgain(dispatch, open, showConfirmation);
}
