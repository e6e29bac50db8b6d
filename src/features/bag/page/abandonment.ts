import { appStorage } from '@/core/storage';
import { cartAbandoned } from '../analytics';

const { getCartAbandonmentTimestamp, setCartAbandonmentTimestamp, clearCartAbandonmentTimestamp } = appStorage.cart;
const reportInterval = 3 * 60 * 60_000;

/**
 * Reports to analytics that the shopper has left a bag with entries, at most once in three hours. If the bag was empty
 * in the meantime, the next report need not wait.
 */
export async function checkAndTriggerCartAbandoned(entries: readonly unknown[] = []): Promise<void> {
  const last = await getCartAbandonmentTimestamp();
  if (entries.length === 0) return clearCartAbandonmentTimestamp();
  if (last && !(Date.now() - Date.parse(last) >= reportInterval)) return;
  cartAbandoned();
  await setCartAbandonmentTimestamp();
}
