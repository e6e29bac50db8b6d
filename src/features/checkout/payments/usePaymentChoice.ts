import { useEffect, useState, useSyncExternalStore } from 'react';
import { PaymentMode } from '@/commerce/payment';
import { createAndLogVellsError } from '@/core/errors';
import { createRaceGuard } from '@/core/waiting';
import { isAtBank, onBank } from '@/data/openPayment';
import { actionCreators } from '@/store';
import { hasChanged } from '@/store/flows/bagComparison';
import { checkoutEdition } from '../editions';
import type { Checkout } from '../model/checkout';
import { showChange } from '../page/placeOrder';
import type { CheckoutPage } from '../page/types';
import { whyClosed } from './refusals';
import { type Line, paymentWayFor, type Taken } from './types';

const keyOf = ({ card, mode }: Line) => card?.id ?? mode;

/** How the bag is going to be paid as things stand. */
const isCurrent = ({ card, mode }: Line, { cart, paymentMode }: Checkout) =>
  mode === paymentMode && (!card || card.id === cart.paymentInfo?.id);

/** Who has declined to sign in again knows it. */
function refusedBy(reason: unknown): Taken {
  const { errorType, uiMessage } = createAndLogVellsError(reason);
  return errorType !== 'UserCancelledLogin' && { refusal: whyClosed(uiMessage) };
}

/** What the shopper chooses in the payment step, and what comes of it once he goes on. */
export function usePaymentChoice({ checkout, goTo, refusal, tools }: CheckoutPage) {
  const { payments } = checkoutEdition();
  const [picked, pick] = useState<string>();
  const [message, setMessage] = useState(refusal);
  const [isTaking, setIsTaking] = useState(false);
  // Payment apps don't report that the shopper has left them, so the button works while one is open.
  const isAway = useSyncExternalStore(onBank, isAtBank);
  /** Of several answers that are awaited only that to the newest press counts, and none once the step was left. */
  const [decide] = useState(createRaceGuard);
  useEffect(() => () => void decide(), [decide]);

  const found = payments.lines(checkout);
  const lines = [...found.filter(({ isDefault }) => isDefault), ...found.filter(({ isDefault }) => !isDefault)];
  const chosen =
    lines.find((line) => keyOf(line) === picked) ?? lines.find((line) => !line.disabled && isCurrent(line, checkout));

  function finish(mode: string) {
    actionCreators.cart.selectPaymentMode(tools.dispatch, mode);
    goTo({ step: 'overview' });
  }

  /** A shop that is told the total takes no way to pay for another one, and another phone may have changed it. */
  async function whyNot(reason: unknown): Promise<Taken> {
    const refusal = refusedBy(reason);
    return refusal && (await hasChanged(checkout.cart)) ? showChange(tools) : refusal;
  }

  async function take(line: Line) {
    const { take: begin } = paymentWayFor(payments, line.mode);
    if (!begin) return finish(line.mode);
    const { isLast } = decide();
    setIsTaking(true);
    setMessage(undefined);
    const taken = await begin(tools, line)
      .catch((reason: unknown) => isLast() && whyNot(reason))
      .catch(refusedBy);
    if (!isLast()) return;
    setIsTaking(false);
    if (taken === true) finish(line.mode);
    else if (taken && 'refusal' in taken) setMessage(taken.refusal);
    else if (taken) goTo(taken);
  }

  /** PayPal's pages were seen when it was tapped. */
  const goOn = (line: Line) =>
    line.mode === PaymentMode.paypal && isCurrent(line, checkout) ? finish(line.mode) : take(line);

  async function choose(line: Line) {
    const { choose: open, isTakenAtOnce } = paymentWayFor(payments, line.mode);
    const { isLast } = decide();
    const isChosen = !open || (await open(tools, line, line === chosen).catch(() => false));
    if (!isLast() || !isChosen) return;
    setMessage(undefined);
    setIsTaking(false);
    pick(keyOf(line));
    if (isTakenAtOnce) await take(line);
  }

  /** Whoever has his gift card checked is led nowhere else by what he has pressed before. */
  function checkGiftCard() {
    decide();
    setIsTaking(false);
  }

  /** A gift card was applied, or taken back. */
  function changeGiftCard(isApplied: boolean) {
    pick(undefined);
    setMessage(undefined);
    actionCreators.cart.selectPaymentMode(
      tools.dispatch,
      isApplied ? PaymentMode.giftcard : PaymentMode.expressAndDefault,
    );
  }

  return {
    lines: lines.map((line) => ({ line, key: keyOf(line), isChosen: line === chosen })),
    chosen,
    choose,
    goOn,
    /** Nothing is left to pay. */
    takeGiftCard: () => finish(PaymentMode.giftcard),
    checkGiftCard,
    changeGiftCard,
    isTaking: isTaking && !isAway,
    message,
  };
}
