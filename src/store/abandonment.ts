import { cartAbandonmentEnabled, checkoutAbandonmentEnabled } from '@/core/featureFlags';
import { vellsDataSource } from '@/data';
import { actionCreators } from './actions';
import type { Dispatch } from './scheme/record';
import type { Abandonment } from './slices/app';
import { getState } from './state';

/**
 * Returns the abandoned products without the product of this variant. A product's code is the beginning of its
 * variants' codes.
 */
export const removeAbandonmentPDP = (variantCode: string) =>
  getState().abandonment.ABANDONED_PDP.filter((code) => !variantCode.startsWith(code));

export const appendAbandonmentPDP = (code: string) => [...removeAbandonmentPDP(code), code];

/** Reports the last abandoned item of each kind, so that the back end can send a reminder. */
export async function handleAbandonmentRequest(abandonment: Abandonment) {
  const report = Object.entries(abandonment).flatMap(([notificationType, left]) => {
    const last = Array.isArray(left) ? left.at(-1) : left;
    return last ? [{ data: encodeURIComponent(last), channel: 'PUSH', notificationType }] : [];
  });
  vellsDataSource.abandonment.saveAbandonment(report).catch(() => {});
}

/**
 * Removes the reminders for the bag and the checkout. Call this when the shopper has opened the bag or placed an order.
 */
export function clearAbandonment(dispatch: Dispatch) {
  if (cartAbandonmentEnabled()) actionCreators.abandonment.removeCartItem(dispatch);
  if (checkoutAbandonmentEnabled()) actionCreators.abandonment.removeCheckout(dispatch);
}
