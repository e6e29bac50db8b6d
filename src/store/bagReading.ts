import { newest } from '@/core/waiting';
import { getState } from './state';

const readings = newest();

/**
 * Several can ask for the bag at a time, and the answers need not come in order. Whoever asks calls this first. A bag that
 * has become an order counts no more, and a small form, which lacks most, never takes the place of a whole one.
 */
export function startBagReading({ isSmall = false } = {}): () => boolean {
  const { counts, isLast } = readings();
  const { guid } = getState().cart.data;
  const isOrdered = () => guid !== undefined && getState().cart.data.guid === undefined;
  return () => !isOrdered() && (isSmall ? isLast() : counts());
}
