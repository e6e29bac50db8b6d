import { inTurn } from '@/core/waiting';

/**
 * What the checkout writes about gift wrap, and what the bag takes back once that has closed: on a slow connection the one
 * would overtake the other.
 */
export const giftTurn = inTurn();
