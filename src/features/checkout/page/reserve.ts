import { createAndLogVellsError, isAnswerLost } from '@/core/errors';
import { actionCreators, type Dispatch } from '@/store';
import { trackCheckoutError } from '@/store/checkoutEvents';
import { isAddressVerified } from '@/store/flows/wallet';
import { checkoutEdition } from '../editions';
import type { Checkout } from '../model/checkout';
import { findStoreShippingProblem } from '../model/storeDelivery';

const errorDetails = {
  UnverifiedAddress: ['Invalid Address for CS Item', 'Place Order - Unverified Address Error'],
  RejectedPostalCode: ['Rejected Postal Code for CS Item', 'Place Order - Rejected Postal Code Error'],
} as const;

function rejectAddress(dispatch: Dispatch, { entries }: Checkout, errorType: keyof typeof errorDetails): never {
  const [devNote, event] = errorDetails[errorType];
  if (entries.length > 0) trackCheckoutError(entries, event);
  failReservation(dispatch, createAndLogVellsError({ devNote, errorType }));
}

function failReservation(dispatch: Dispatch, error: unknown): never {
  actionCreators.cart.setReservationDetails(dispatch, undefined);
  actionCreators.cart.reserveItems.fail(dispatch, error);
  throw error;
}

async function reserveOnce(dispatch: Dispatch, checkout: Checkout) {
  const { isAddressSure, refusesPostalCodes, reserve, afterReserving } = checkoutEdition();
  const { deliveryAddress } = checkout.cart;
  const answer = isAddressSure(checkout);
  let failure: unknown;
  // If the request to the address service fails, the address counts as unverified.
  const isSure =
    answer === 'ask'
      ? Boolean(deliveryAddress?.line1) &&
        (await isAddressVerified(dispatch, deliveryAddress ?? {}).catch((error) => {
          failure = error;
          return false;
        }))
      : answer;
  try {
    // A shop that checks no addresses ships to all of them.
    const reason = findStoreShippingProblem(checkout, isSure || answer !== 'ask', refusesPostalCodes);
    // Without an answer from the address service, the address may be correct. The shopper must see the connection
    // error, and not look for a mistake in the address.
    if (reason === 'UnverifiedAddress' && isAnswerLost(failure)) failReservation(dispatch, failure);
    if (reason) rejectAddress(dispatch, checkout, reason);
    return await reserve(dispatch, checkout, isSure);
  } finally {
    await afterReserving?.(dispatch);
  }
}

/**
 * Reserves the bag for its latest address. A call during an attempt starts another attempt afterwards, and all callers
 * get the result of the last one.
 */
export function createReserveFunction(
  dispatch: Dispatch,
  getCheckout: () => Checkout,
  onPending: (isPending: boolean) => void,
): () => Promise<unknown> {
  let running: Promise<unknown> | undefined;
  let isOutdated = false;
  async function attempt(): Promise<unknown> {
    isOutdated = false;
    try {
      const reservation = await reserveOnce(dispatch, getCheckout());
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
