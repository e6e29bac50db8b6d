import { cartAbandonmentEnabled, checkoutAbandonmentEnabled } from '@/core/featureFlags';
import { actionCreators, type Dispatch } from '@/store';

/** Whoever looks into his bag, or has ordered, needs no reminder of it. */
export function clearMarkers(dispatch: Dispatch) {
  if (cartAbandonmentEnabled()) actionCreators.abandonment.removeCartItem(dispatch);
  if (checkoutAbandonmentEnabled()) actionCreators.abandonment.removeCheckout(dispatch);
}
