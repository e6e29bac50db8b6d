import { createAndLogVellsError, isAnswerLost } from '@/core/errors';
import { actionCreators, type Dispatch } from '@/store';
import { trackCheckoutError } from '@/store/checkoutEvents';
import { isVerified } from '@/store/flows/wallet';
import { checkoutEdition } from '../editions';
import type { Checkout } from '../model/checkout';
import { whyNoStoreSends } from '../model/storeDelivery';

const reasons = {
  UnverifiedAddress: ['Invalid Address for CS Item', 'Place Order - Unverified Address Error'],
  RejectedPostalCode: ['Rejected Postal Code for CS Item', 'Place Order - Rejected Postal Code Error'],
} as const;

function refuse(dispatch: Dispatch, { entries }: Checkout, errorType: keyof typeof reasons): never {
  const [devNote, event] = reasons[errorType];
  if (entries.length > 0) trackCheckoutError(entries, event);
  giveUp(dispatch, createAndLogVellsError({ devNote, errorType }));
}

function giveUp(dispatch: Dispatch, error: unknown): never {
  actionCreators.cart.setReservationDetails(dispatch, undefined);
  actionCreators.cart.reserveItems.fail(dispatch, error);
  throw error;
}

async function reserveOnce(dispatch: Dispatch, checkout: Checkout) {
  const { isAddressSure, refusesPostalCodes, reserve, afterReserving } = checkoutEdition();
  const { deliveryAddress } = checkout.cart;
  const answer = isAddressSure(checkout);
  let failure: unknown;
  // An address that nobody could check is one that nobody has confirmed.
  const isSure =
    answer === 'ask'
      ? Boolean(deliveryAddress?.line1) &&
        (await isVerified(dispatch, deliveryAddress ?? {}).catch((error) => {
          failure = error;
          return false;
        }))
      : answer;
  try {
    // A shop that checks no addresses has none that exist for certain, and sends to them all the same.
    const reason = whyNoStoreSends(checkout, isSure || answer !== 'ask', refusesPostalCodes);
    // Nor is it wrong: nobody should look for a fault in it.
    if (reason === 'UnverifiedAddress' && isAnswerLost(failure)) giveUp(dispatch, failure);
    if (reason) refuse(dispatch, checkout, reason);
    return await reserve(dispatch, checkout, isSure);
  } finally {
    await afterReserving?.(dispatch);
  }
}

/**
 * Sets the bag aside for the address that it has in the end: who asks while an attempt is under way has it repeated, and
 * all get the last answer.
 */
export function createReserve(
  dispatch: Dispatch,
  read: () => Checkout,
  onPending: (isPending: boolean) => void,
): () => Promise<unknown> {
  let running: Promise<unknown> | undefined;
  let isOutdated = false;
  async function attempt(): Promise<unknown> {
    isOutdated = false;
    try {
      const reservation = await reserveOnce(dispatch, read());
      if (!isOutdated) return reservation;
    } catch (error) {
      if (!isOutdated) throw error;
    }
    return attempt();
  }
  return () => {
    isOutdated = true;
    if (!running) {
      onPending(true);
      running = attempt().finally(() => {
        running = undefined;
        onPending(false);
      });
    }
    return running;
  };
}
