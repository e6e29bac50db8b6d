import { actionCreators } from './actions';
import type { Dispatch } from './scheme/record';

/** What a new start of the app leaves in the store, but the next person must not find there. */
export function clearWhatTheMemberLeft(dispatch: Dispatch) {
  const { abandonment, ...slices } = actionCreators;
  abandonment.removePDPItem(dispatch);
  abandonment.removeSearchItem(dispatch);
  abandonment.removeCartItem(dispatch);
  abandonment.removeCheckout(dispatch);
  for (const slice of Object.values(slices)) if ('removeAll' in slice) slice.removeAll(dispatch);
}
