import { EGIFTCARD_ONLY } from '@/commerce/giftCards';
import { BagLimitError, chainActionCreators, type Dispatch, getState } from '@/store';
import { type Offer, roomInBag } from '../model/offer';

export type Added =
  | { outcome: 'added' }
  /** The bag holds an electronic gift card, which is ordered alone. */
  | { outcome: 'eGiftCardInBag' }
  /** This many more would fit. */
  | { outcome: 'limit'; room: number }
  /** The shop had fewer, which are in the bag. */
  | { outcome: 'addedSome'; units: number };

/** Puts what is on show into the bag. */
export async function addToBag(dispatch: Dispatch, offer: Offer, storeId?: string): Promise<Added> {
  const { cart } = chainActionCreators();
  const { variant, quantity } = offer;
  const known = getState().cart.data;
  const bag = known.entries ? known : await cart.fetchCart(dispatch);
  if (bag.hasGiftCardEntries === EGIFTCARD_ONLY) return { outcome: 'eGiftCardInBag' };
  const room = roomInBag(offer, bag.entries ?? []);
  if (quantity > room) return { outcome: 'limit', room };
  try {
    await cart.addCartItem(dispatch, { variantCode: variant?.code ?? '', quantity, storeId });
    return { outcome: 'added' };
  } catch (error) {
    if (!(error instanceof BagLimitError)) throw error;
    if (error.added) return { outcome: 'addedSome', units: error.added };
    // The bag was fuller than the app knew, unless the shop itself has run out.
    const left = roomInBag(offer, getState().cart.data.entries ?? []);
    if (left < quantity) return { outcome: 'limit', room: left };
    throw error;
  }
}
