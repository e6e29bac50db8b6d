import { vellsDataSource } from '@/data';
import { ApiRequestStatus, actionCreators, type Dispatch, getState, startBagReading } from '@/store';

/** One window for the whole app, however many headers are drawn. */
const fetchWindow = 10_000;
let fetchedAt = Number.NEGATIVE_INFINITY;

/** The whole bag brings the count along. */
function isWholeBagComing() {
  const { status, statusChangedAt } = getState().cart.requests.fetchCart;
  const isRead = status === ApiRequestStatus.Success && Date.now() - statusChangedAt < fetchWindow;
  return isRead || status === ApiRequestStatus.Pending;
}

/** A failed request leaves the last count. */
export async function throttledFetchCart(dispatch: Dispatch): Promise<void> {
  const now = Date.now();
  if (now - fetchedAt < fetchWindow || isWholeBagComing()) return;
  fetchedAt = now;
  const isNewest = startBagReading({ isSmall: true });
  const cart = await vellsDataSource.cart.fetchCart({ miniCart: true });
  if (cart && isNewest()) actionCreators.cart.setMiniCart(dispatch, cart.entries?.length);
}
