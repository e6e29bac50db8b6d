import { EGIFTCARD_ONLY } from '@/commerce/giftCards';
import type { Cart } from '@/records/cart';
import { chainActionCreators, type Dispatch, getState } from '@/store';
import { type Offer, roomInBag } from '../model/offer';

export type Added =
  | { outcome: 'added' }
  /** The bag holds an electronic gift card, which is ordered alone. */
  | { outcome: 'eGiftCardInBag' }
  /** This many more would fit. */
  | { outcome: 'limit'; room: number };

type Bag = Partial<Pick<Cart, 'entries' | 'hasGiftCardEntries'>>;

const unitsIn = ({ entries = [] }: Bag, code: string) =>
  entries.reduce((sum, entry) => (entry.product.code === code ? sum + entry.quantity : sum), 0);

/**
 * Puts what the page shows into the bag, once. When a connection breaks, nobody knows whether the shop has heard: then
 * the bag itself tells, at once or before the next attempt.
 */
export function createAddToBag() {
  let isRunning = false;
  let unanswered: { code: string; units: number } | undefined;

  async function add(dispatch: Dispatch, offer: Offer, storeId?: string): Promise<Added> {
    const { cart } = chainActionCreators();
    const { variant, quantity } = offer;
    const variantCode = variant?.code ?? '';
    let bag: Bag = getState().cart.data;
    if (!bag.entries || unanswered) bag = await cart.fetchCart(dispatch);
    const before = unitsIn(bag, variantCode);
    const hasArrived = unanswered?.code === variantCode && before >= unanswered.units;
    unanswered = undefined;
    if (hasArrived) return { outcome: 'added' };
    if (bag.hasGiftCardEntries === EGIFTCARD_ONLY) return { outcome: 'eGiftCardInBag' };
    const room = roomInBag(offer, bag.entries ?? []);
    if (quantity > room) return { outcome: 'limit', room };

    const units = before + quantity;
    try {
      await cart.addCartItem(dispatch, { variantCode, quantity, storeId });
    } catch (error) {
      unanswered = { code: variantCode, units };
      const now = await cart.fetchCart(dispatch).catch(() => undefined);
      if (!now) throw error;
      unanswered = undefined;
      if (unitsIn(now, variantCode) < units) throw error;
    }
    return { outcome: 'added' };
  }

  return async (...values: Parameters<typeof add>): Promise<Added | undefined> => {
    if (isRunning) return undefined;
    isRunning = true;
    try {
      return await add(...values);
    } finally {
      isRunning = false;
    }
  };
}
