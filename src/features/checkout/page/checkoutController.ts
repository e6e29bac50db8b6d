import { createAndLogVellsError, getShopperMessage } from '@/core/errors';
import { cartAbandonmentEnabled, checkoutAbandonmentEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { isAtBank, onePaymentAtATime, stopWaitingForBank } from '@/data/openPayment';
import type { Address } from '@/records/address';
import type { DeliveryMode } from '@/records/cart';
import { actionCreators, chainActionCreators, type Dispatch, getState } from '@/store';
import type { Confirmation } from '@/store/confirmation';
import type { Dismiss, PopupProps } from '@/ui/popups';
import { checkoutEdition } from '../editions';
import type { CheckoutTools } from '../editions/types';
import { type OfferedPayments, readCheckout } from '../model/checkout';
import { hasSoldOutGift } from '../model/missingGift';
import type { Place } from '../model/place';
import type { CardSecret } from '../payments/types';
import { findEmptyBagError } from './findEmptyBagError';
import { clearCheckoutErrors, placeOrder } from './placeOrder';
import { removeGiftCardAndAfterpay } from './removeGiftCardAndAfterpay';
import { createReserveFunction } from './reserve';

export type CheckoutProps = PopupProps<'CheckoutPopupContainer'> & { dismiss: Dismiss<Confirmation> };

/** What the popup shows besides the app state. */
export type CheckoutView = {
  place: Place;
  offered: OfferedPayments;
  isOpening: boolean;
  /** The bag could not be read, so there is nothing to choose or to order. */
  hasFailed: boolean;
  isReserving: boolean;
  isOrdering: boolean;
  hasTriedToOrder: boolean;
  refusal?: string;
};

const overviewStep: Place = { step: 'overview' };
export const initialView: CheckoutView = {
  place: overviewStep,
  offered: {},
  isOpening: true,
  hasFailed: false,
  isReserving: false,
  isOrdering: false,
  hasTriedToOrder: false,
};

/** Controls the checkout from the opening of the popup to its end, whichever step is shown. */
export function createCheckoutController(
  dispatch: Dispatch,
  props: CheckoutProps,
  updateView: (change: Partial<CheckoutView>) => void,
) {
  let view = initialView;
  let hasOrdered = false;
  let isClosed = false;
  let stopWatching: (() => void)[] = [];

  function show(change: Partial<CheckoutView>) {
    view = { ...view, ...change };
    updateView(change);
  }
  const addOffered = (offeredPayments: OfferedPayments) => show({ offered: { ...view.offered, ...offeredPayments } });
  const getCheckout = () => readCheckout(getState(), view.offered);
  const tools: CheckoutTools = {
    dispatch,
    getCheckout,
    reserve: createReserveFunction(dispatch, getCheckout, (isReserving) => show({ isReserving })),
  };

  async function open() {
    show({ isOpening: true, hasFailed: false, refusal: undefined });
    clearCheckoutErrors(dispatch);
    const { load, addMissingChoices, payments } = checkoutEdition();
    try {
      addOffered(await load(dispatch));
    } catch (error) {
      return show({ isOpening: false, hasFailed: true, refusal: getShopperMessage(error) });
    }
    if (isClosed) return;
    const reason = findEmptyBagError();
    if (reason) return void fail(reason);
    await addMissingChoices(tools).catch(ignore);
    if (checkoutAbandonmentEnabled())
      actionCreators.abandonment.setAbandonmentCheckout(dispatch, getCheckout().cart.guid ?? '');
    if (cartAbandonmentEnabled()) actionCreators.abandonment.removeCartItem(dispatch);
    if (isClosed) return;
    show({ isOpening: false });
    stopWatching = Object.values(payments.handlers).flatMap((handler) => handler?.watch?.(dispatch, addOffered) ?? []);
  }

  /**
   * Ends a checkout without an order: clears its errors, and lets the bag remove what the checkout has left in it. Does
   * nothing after an order.
   */
  function returnToBag() {
    if (hasOrdered) return;
    clearCheckoutErrors(dispatch);
    props.onCheckoutPopupClose?.();
    if (hasSoldOutGift(getCheckout())) props.setGWP?.();
  }

  function close() {
    isClosed = true;
    // Otherwise the bag would wait for a payment app that the shopper has left.
    stopWaitingForBank();
    for (const stop of stopWatching) stop();
    // A running order needs the bag unchanged. When it has ended, it calls `returnToBag` itself.
    if (!view.isOrdering) returnToBag();
  }

  function closeWithOrder(confirmation: Confirmation) {
    hasOrdered = true;
    props.dismiss({ completed: true, value: confirmation });
  }

  /** Returns what the popup shows next. */
  function finish(outcome: Awaited<ReturnType<typeof placeOrder>>): Partial<CheckoutView> {
    if (!outcome) return {};
    if ('ask' in outcome) return { place: outcome.ask };
    if ('refusal' in outcome) return { refusal: outcome.refusal, place: outcome.retryStep ?? overviewStep };
    closeWithOrder(outcome.confirmation);
    outcome.track();
    return {};
  }

  function fail(reason: unknown): Partial<CheckoutView> {
    const error = createAndLogVellsError(reason);
    if (checkoutEdition().closesAfter(error)) {
      chainActionCreators().cart.fetchCart(dispatch).catch(ignore);
      props.dismiss({ completed: false, error });
      return {};
    }
    return { place: overviewStep, refusal: getShopperMessage(error) };
  }

  /**
   * The bag that the shopper has agreed to pay for. The forms for a card and its security code show no total, so an
   * order that continues there keeps the earlier bag.
   */
  let acceptedBag = getCheckout().cart;
  /** Only one order runs at a time, whichever button or step starts it. */
  const order = onePaymentAtATime(async (secret?: CardSecret) => {
    if (!secret || view.place.step === 'overview') acceptedBag = getCheckout().cart;
    show({ isOrdering: true, refusal: undefined, ...(secret && { place: overviewStep }) });
    const next = await placeOrder(tools, acceptedBag, secret, closeWithOrder).then(finish, fail);
    // After an order, `isOrdering` stays true until the popup has closed. So the products stay visible and cannot be
    // ordered again.
    if (!hasOrdered) show({ ...next, isOrdering: false });
    if (isClosed) returnToBag();
  });

  return {
    open,
    close,
    order,
    tools,
    reserve: tools.reserve,
    async retryOrShowMissing() {
      if (view.hasFailed) return open();
      // Only the overview shows what is missing, so it opens even if the shopper has pressed the button in the summary.
      show({ hasTriedToOrder: true, place: overviewStep });
      // The error message asks the shopper to try again, so this press repeats the reservation.
      if (getCheckout().reservationFailure) await tools.reserve().catch(ignore);
      // The delivery modes may not have been read after the address was saved, or none could be selected.
      if (getCheckout().isDeliveryModeMissing)
        await chainActionCreators().cart.setDeliveryModes(dispatch).catch(ignore);
    },
    /**
     * Opens another step. Does nothing if the shopper has already left the step `from`, or if an order has started
     * there.
     */
    goFrom(from: Place, place: Place) {
      // While a bank's page is open, a press in the checkout means that the shopper has left that page, so the app
      // stops waiting for the bank.
      if (view.place !== from || (view.isOrdering && !isAtBank())) return;
      stopWaitingForBank();
      show({ place, refusal: place.step === 'overview' ? undefined : view.refusal });
    },
    saveAddress: (address: Address) => checkoutEdition().saveAddress(tools, address),
    async saveDeliveryMode({ code }: DeliveryMode) {
      await removeGiftCardAndAfterpay(dispatch);
      return chainActionCreators().cart.setDeliveryMode(dispatch, { modeId: code || 'never' });
    },
  };
}
