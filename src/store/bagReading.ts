import { getState } from './state';

let asked = 0;
let shown = 0;

/**
 * Several can ask for the bag at a time, and the answers need not come in order. Whoever asks calls this first, and what
 * it gives once the answer is there: false if the app knows a newer bag by then, or has let go of this one, which has
 * become an order.
 */
export function startBagReading({ isSmall = false } = {}): () => boolean {
  asked += 1;
  const turn = asked;
  const { guid } = getState().cart.data;
  return () => {
    const isOrdered = guid !== undefined && getState().cart.data.guid === undefined;
    if (turn < shown || isOrdered) return false;
    // The small form lacks what only the whole one has, so that one may still come.
    if (!isSmall) shown = turn;
    return true;
  };
}
