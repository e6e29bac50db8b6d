import { createRaceGuard } from '@/core/waiting';
import { getState } from './state';

const registerReading = createRaceGuard();

/**
 * Avoids a race between concurrent reads of the bag. Call this before the request: the returned function says whether
 * the answer still counts. Outdated answers do not count, and neither do answers about a bag that has become an order.
 * A mini cart, which lacks most fields, counts only if no other read has started since.
 */
export function startBagReading({ isSmall = false } = {}): () => boolean {
  const { acceptAnswer, isLatest } = registerReading();
  const { guid } = getState().cart.data;
  const isOrdered = () => guid !== undefined && getState().cart.data.guid === undefined;
  return () => !isOrdered() && (isSmall ? isLatest() : acceptAnswer());
}
