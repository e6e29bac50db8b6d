import { cartAbandonmentEnabled, checkoutAbandonmentEnabled } from '@/core/featureFlags';
import { vellsDataSource } from '@/data';
import { actionCreators } from './actions';
import type { Dispatch } from './scheme/record';
import type { Abandonment } from './slices/app';
import { getState } from './state';

/** Without the product itself: a variant's code begins with that of its product. */
export const removeAbandonmentPDP = (variantCode: string) =>
  getState().abandonment.ABANDONED_PDP.filter((code) => !variantCode.startsWith(code));

export const appendAbandonmentPDP = (code: string) => [...removeAbandonmentPDP(code), code];

/** Reports what the shopper has left behind, so that the back end can remind him. */
export async function handleAbandonmentRequest(abandonment: Abandonment) {
  const report = Object.entries(abandonment).flatMap(([notificationType, left]) => {
    const last = Array.isArray(left) ? left.at(-1) : left;
    return last ? [{ data: encodeURIComponent(last), channel: 'PUSH', notificationType }] : [];
  });
  vellsDataSource.abandonment.saveAbandonment(report).catch(() => {});
}

/** Whoever looks into his bag, or has ordered, needs no reminder of it. */
export function clearMarkers(dispatch: Dispatch) {
  if (cartAbandonmentEnabled()) actionCreators.abandonment.removeCartItem(dispatch);
  if (checkoutAbandonmentEnabled()) actionCreators.abandonment.removeCheckout(dispatch);
}
