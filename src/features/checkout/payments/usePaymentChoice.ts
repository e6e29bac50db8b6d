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
  const [isPreparing, setIsPreparing] = useState(false);
  // Payment apps do not report that the shopper has left them, so the button of this step also works while such an app
  // is open.
  const isAway = useSyncExternalStore(subscribeToBankVisits, isAtBank);
  /** Cancels earlier choices: only the result of the latest tap counts. Leaving the step cancels all choices. */
  const [startChoice] = useState(createRaceGuard);
  useEffect(() => () => void startChoice(), [startChoice]);

  const unsortedLines = payments.lines(checkout);
  const lines = [
    ...unsortedLines.filter(({ isDefault }) => isDefault),
    ...unsortedLines.filter(({ isDefault }) => !isDefault),
  ];
  const selectedLine =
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
    const { onContinue: preparePayment } = getPaymentHandler(payments, line.mode);
    if (!preparePayment) return finish(line.mode);
    const { isLatest } = startChoice();
    setIsPreparing(true);
    setMessage(undefined);
    const result = await preparePayment(tools, line)
      .catch((reason: unknown) => isLatest() && findRefusal(reason))
      .catch(toRefusal);
    if (!isLatest()) return;
    setIsPreparing(false);
    if (result === true) finish(line.mode);
    else if (result && 'refusal' in result) setMessage(result.refusal);
    else if (result) goTo(result);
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
    const isChosen = !open || (await open(tools, line, line === selectedLine).catch(() => false));
    if (!isLatest() || !isChosen) return;
    setMessage(undefined);
    setIsPreparing(false);
    pick(getLineKey(line));
    if (continuesOnTap) await continueWith(line);
  }

  /** Call it when a gift card is submitted. A payment page that is still loading then no longer opens. */
  function checkGiftCard() {
    startChoice();
    setIsPreparing(false);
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
    lines: lines.map((line) => ({ line, key: getLineKey(line), isChosen: line === selectedLine })),
    selectedLine,
    choose,
    goOn,
    /** Selects the gift card as the payment method. Call it only if the gift card covers the whole amount. */
    selectGiftCard: () => finish(PaymentMode.giftcard),
    checkGiftCard,
    changeGiftCard,
    isPreparing: isPreparing && !isAway,
    message,
  };
}
