import { vellsDataSource } from '@/data';
import { actionCreators, type Dispatch, startBagReading } from '@/store';

/** One window for the whole app, however many headers are drawn. */
const fetchWindow = 10_000;
let fetchedAt = Number.NEGATIVE_INFINITY;

/** A failed request leaves the last count. */
export async function throttledFetchCart(dispatch: Dispatch): Promise<void> {
  const now = Date.now();
  if (now - fetchedAt < fetchWindow) return;
  fetchedAt = now;
  const isNewest = startBagReading({ isSmall: true });
  const cart = await vellsDataSource.cart.fetchCart({ miniCart: true });
  if (isNewest()) actionCreators.cart.setMiniCart(dispatch, cart?.entries?.length);
}
