import { getCartPreferredStoreId } from '@/commerce/entries';
import { EGIFTCARD_ONLY } from '@/commerce/giftCards';
import type { KnownStore } from '@/commerce/stores/records';
import { chooseStore } from '@/features/stores';
import { BagLimitError, chainActionCreators, type Dispatch, getState } from '@/store';
import { type Offer, roomInBag } from '../model/offer';

export type Added =
  | { outcome: 'added' }
  /** The bag holds an electronic gift card, which is ordered alone. */
  | { outcome: 'eGiftCardInBag' }
  /** This many more would fit. */
  | { outcome: 'limit'; room: number }
  /** He would rather leave the bag in its store. */
  | { outcome: 'declined' }
  /** The shop had fewer, which are in the bag. */
  | { outcome: 'addedSome'; units: number };

/** All that is picked up waits in one store. Whoever has another one by now is asked whether the bag shall move there. */
async function isBagAt(dispatch: Dispatch, store: KnownStore) {
  const isThere = () => [undefined, store.storeId].includes(getCartPreferredStoreId(getState().cart.data.entries));
  if (!isThere()) await chooseStore(dispatch, store);
  return isThere();
}

/** Puts what is on show into the bag. */
export async function addToBag(dispatch: Dispatch, offer: Offer, store?: KnownStore): Promise<Added> {
  const { cart } = chainActionCreators();
  const { variant, quantity } = offer;
  const known = getState().cart.data;
  const bag = known.entries ? known : await cart.fetchCart(dispatch);
  if (bag.hasGiftCardEntries === EGIFTCARD_ONLY) return { outcome: 'eGiftCardInBag' };
  const room = roomInBag(offer, bag.entries ?? []);
  if (quantity > room) return { outcome: 'limit', room };
  if (store && !(await isBagAt(dispatch, store))) return { outcome: 'declined' };
  const storeId = store?.storeId;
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
