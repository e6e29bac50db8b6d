import { cartAbandonmentEnabled, checkoutAbandonmentEnabled } from '@/core/featureFlags';
import { vellsDataSource } from '@/data';
import { actionCreators } from './actions';
import type { Dispatch } from './scheme/record';
import type { Abandonment } from './slices/app';
import { getState } from './state';

/**
 * Returns the codes of the abandoned products, except the product to which this variant belongs. The code of a variant
 * begins with the code of its product.
 */
export const removeAbandonmentPDP = (variantCode: string) =>
  getState().abandonment.ABANDONED_PDP.filter((code) => !variantCode.startsWith(code));

export const appendAbandonmentPDP = (code: string) => [...removeAbandonmentPDP(code), code];

/** Reports the last abandoned product, search, bag and checkout, so that the back end can send reminders about them. */
export async function handleAbandonmentRequest(abandonment: Abandonment) {
  const report = Object.entries(abandonment).flatMap(([notificationType, left]) => {
    const last = Array.isArray(left) ? left.at(-1) : left;
    return last ? [{ data: encodeURIComponent(last), channel: 'PUSH', notificationType }] : [];
  });
  vellsDataSource.abandonment.saveAbandonment(report).catch(() => {});
}

/**
 * Forgets that the bag and the checkout were abandoned, so that the shopper gets no reminder about them. Call this when
 * the shopper has opened the bag or placed an order.
 */
export function clearAbandonment(dispatch: Dispatch) {
  if (cartAbandonmentEnabled()) actionCreators.abandonment.removeCartItem(dispatch);
  if (checkoutAbandonmentEnabled()) actionCreators.abandonment.removeCheckout(dispatch);
}
