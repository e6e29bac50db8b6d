import { createRaceGuard } from '@/core/waiting';
import { getState } from './state';

const registerReading = createRaceGuard();

/**
 * Call this before reading the bag. The returned function says whether the answer may be stored. It may not if a newer
 * answer is already stored, or if the bag has become an order in the meantime. A mini cart, which lacks most fields,
 * may be stored only if no other read has started since.
 */
export function createBagReadGuard({ isSmall = false } = {}): () => boolean {
  const { acceptAnswer, isLatest } = registerReading();
  const { guid } = getState().cart.data;
  const isOrdered = () => guid !== undefined && getState().cart.data.guid === undefined;
  return () => !isOrdered() && (isSmall ? isLatest() : acceptAnswer());
}
