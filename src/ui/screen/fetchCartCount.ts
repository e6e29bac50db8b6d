import { vellsDataSource } from '@/data';
import { ApiRequestStatus, actionCreators, createBagReadGuard, type Dispatch, getState } from '@/store';

/** All headers together fetch the number of products in the bag at most once within this time, in milliseconds. */
const minFetchInterval = 10_000;
let lastFetchTime = Number.NEGATIVE_INFINITY;

/**
 * Returns true if the full bag is being fetched or was just fetched. The full bag contains the count, so no other
 * request is needed.
 */
function isFullCartFetched() {
  const { status, statusChangedAt } = getState().cart.requests.fetchCart;
  const isRead = status === ApiRequestStatus.Success && Date.now() - statusChangedAt < minFetchInterval;
  return isRead || status === ApiRequestStatus.Pending;
}

/** Fetches the number of products in the bag. If the request fails, the last number stays. */
export async function throttledFetchCart(dispatch: Dispatch): Promise<void> {
  const now = Date.now();
  if (now - lastFetchTime < minFetchInterval || isFullCartFetched()) return;
  lastFetchTime = now;
  const isNewest = createBagReadGuard({ isSmall: true });
  const cart = await vellsDataSource.cart.fetchCart({ miniCart: true });
  if (cart && isNewest()) actionCreators.cart.setMiniCart(dispatch, cart.entries?.length);
}
