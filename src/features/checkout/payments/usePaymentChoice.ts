import { useEffect, useState, useSyncExternalStore } from 'react';
import { PaymentMode } from '@/commerce/payment';
import { createAndLogVellsError } from '@/core/errors';
import { createRaceGuard } from '@/core/waiting';
import { isAtBank, subscribeToBankVisits } from '@/data/openPayment';
import { actionCreators } from '@/store';
import { hasBagChanged } from '@/store/flows/bagComparison';
import { checkoutEdition } from '../editions';
import type { Checkout } from '../model/checkout';
import { showChangedBag } from '../page/placeOrder';
import type { CheckoutPage } from '../page/types';
import { getPaymentErrorText } from './refusals';
import { type ContinueResult, getPaymentHandler, type PaymentLineData } from './types';

const getLineKey = ({ card, mode }: PaymentLineData) => card?.id ?? mode;

/** Whether this payment method pays for the bag if the shopper changes nothing. */
const isCurrentPayment = ({ card, mode }: PaymentLineData, { cart, paymentMode }: Checkout) =>
  mode === paymentMode && (!card || card.id === cart.paymentInfo?.id);

/**
 * Returns the error message for the payment step. False if the shopper has declined to sign in again, because that
 * needs no message.
 */
function toRefusal(reason: unknown): ContinueResult {
  const { errorType, uiMessage } = createAndLogVellsError(reason);
  return errorType !== 'UserCancelledLogin' && { refusal: getPaymentErrorText(uiMessage) };
}

/** Handles the choice of a payment method, until the shopper leaves the payment step. */
export function usePaymentChoice({ checkout, goTo, refusal, tools }: CheckoutPage) {
  const { payments } = checkoutEdition();
  const [picked, pick] = useState<string>();
  const [message, setMessage] = useState(refusal);
  const [isTaking, setIsTaking] = useState(false);
  // Payment apps do not report that the shopper has left them, so the button of this step also works while such an app
  // is open.
  const isAway = useSyncExternalStore(subscribeToBankVisits, isAtBank);
  /** Cancels earlier choices: only the result of the latest tap counts. Leaving the step cancels all choices. */
  const [startChoice] = useState(createRaceGuard);
  useEffect(() => () => void startChoice(), [startChoice]);

  const found = payments.lines(checkout);
  const lines = [...found.filter(({ isDefault }) => isDefault), ...found.filter(({ isDefault }) => !isDefault)];
  const chosen =
    lines.find((line) => getLineKey(line) === picked) ??
    lines.find((line) => !line.disabled && isCurrentPayment(line, checkout));

  function finish(mode: string) {
    actionCreators.cart.selectPaymentMode(tools.dispatch, mode);
    goTo({ step: 'overview' });
  }

  /**
   * The shop also refuses a payment method if the total has changed, for example on another phone. In that case, shows
   * the change and not the refusal.
   */
  async function findRefusal(reason: unknown): Promise<ContinueResult> {
    const refusal = toRefusal(reason);
    return refusal && (await hasBagChanged(checkout.cart)) ? showChangedBag(tools) : refusal;
  }

  async function continueWith(line: PaymentLineData) {
    const { onContinue: begin } = getPaymentHandler(payments, line.mode);
    if (!begin) return finish(line.mode);
    const { isLatest } = startChoice();
    setIsTaking(true);
    setMessage(undefined);
    const taken = await begin(tools, line)
      .catch((reason: unknown) => isLatest() && findRefusal(reason))
      .catch(toRefusal);
    if (!isLatest()) return;
    setIsTaking(false);
    if (taken === true) finish(line.mode);
    else if (taken && 'refusal' in taken) setMessage(taken.refusal);
    else if (taken) goTo(taken);
  }

  /**
   * In the Americas, PayPal is only selected after the shopper has approved the payment on its pages, so they do not
   * open again.
   */
  const goOn = (line: PaymentLineData) =>
    line.mode === PaymentMode.paypal && isCurrentPayment(line, checkout) ? finish(line.mode) : continueWith(line);

  async function choose(line: PaymentLineData) {
    const { onTap: open, continuesOnTap } = getPaymentHandler(payments, line.mode);
    const { isLatest } = startChoice();
    const isChosen = !open || (await open(tools, line, line === chosen).catch(() => false));
    if (!isLatest() || !isChosen) return;
    setMessage(undefined);
    setIsTaking(false);
    pick(getLineKey(line));
    if (continuesOnTap) await continueWith(line);
  }

  /** Call it when a gift card is submitted. A payment page that is still loading then no longer opens. */
  function checkGiftCard() {
    startChoice();
    setIsTaking(false);
  }

  /** Call it after a gift card was applied or removed. */
  function changeGiftCard(isApplied: boolean) {
    pick(undefined);
    setMessage(undefined);
    actionCreators.cart.selectPaymentMode(
      tools.dispatch,
      isApplied ? PaymentMode.giftcard : PaymentMode.expressAndDefault,
    );
  }

  return {
    lines: lines.map((line) => ({ line, key: getLineKey(line), isChosen: line === chosen })),
    chosen,
    choose,
    goOn,
    /** Selects the gift card as the payment method. Call it only if the gift card covers the whole amount. */
    takeGiftCard: () => finish(PaymentMode.giftcard),
    checkGiftCard,
    changeGiftCard,
    isTaking: isTaking && !isAway,
    message,
  };
}
