import { appStorage } from '@/core/storage';
import { cartAbandoned } from '../analytics';

const { getCartAbandonmentTimestamp, setCartAbandonmentTimestamp, clearCartAbandonmentTimestamp } = appStorage.cart;
const patience = 3 * 60 * 60_000;

/** The shopper leaves the bag. Reported at most once in three hours, until the bag was left empty. */
export async function checkAndTriggerCartAbandoned(entries: readonly unknown[] = []): Promise<void> {
  const last = await getCartAbandonmentTimestamp();
  if (entries.length === 0) return clearCartAbandonmentTimestamp();
  if (last && !(Date.now() - Date.parse(last) >= patience)) return;
  cartAbandoned();
  await setCartAbandonmentTimestamp();
}
