import { getCartPreferredStoreId } from '@/commerce/entries';
import { hasOnlyEGiftCard } from '@/commerce/giftCards';
import type { PartialStore } from '@/commerce/stores/records';
import { choosePreferredStore } from '@/features/stores';
import { BagLimitError, chainActionCreators, type Dispatch, getState } from '@/store';
import { getRoomInBag, type Offer } from '../model/offer';

export type AddToBagResult =
  | { outcome: 'added' }
  /** Nothing was added, because the bag contains an e-gift card, which must be ordered alone. */
  | { outcome: 'eGiftCardInBag' }
  /** Nothing was added. `room` is the number of units that can still be added. */
  | { outcome: 'limit'; room: number }
  /** Nothing was added, because the shopper did not want to change the pickup store of the bag. */
  | { outcome: 'declined' }
  /** The shop accepted fewer units than requested. `units` is the number that was added. */
  | { outcome: 'addedSome'; units: number };

/**
 * A bag can have only one pickup store. If the bag has another one, asks the shopper to change it, and resolves to
 * false if they refuse.
 */
async function confirmPickupStore(dispatch: Dispatch, store: PartialStore) {
  const canUseStore = () => [undefined, store.storeId].includes(getCartPreferredStoreId(getState().cart.data.entries));
  if (!canUseStore()) await choosePreferredStore(dispatch, store);
  return canUseStore();
}

/** Adds the selected size to the bag. `store` is only given for a pickup. */
export async function addToBag(dispatch: Dispatch, offer: Offer, store?: PartialStore): Promise<AddToBagResult> {
  const { cart } = chainActionCreators();
  const { variant, quantity } = offer;
  const currentCart = getState().cart.data;
  const bag = currentCart.entries ? currentCart : await cart.fetchCart(dispatch);
  if (hasOnlyEGiftCard(bag)) return { outcome: 'eGiftCardInBag' };
  const room = getRoomInBag(offer, bag.entries ?? []);
  if (quantity > room) return { outcome: 'limit', room };
  if (store && !(await confirmPickupStore(dispatch, store))) return { outcome: 'declined' };
  const storeId = store?.storeId;
  try {
    await cart.addCartItem(dispatch, { variantCode: variant?.code ?? '', quantity, storeId });
    return { outcome: 'added' };
  } catch (error) {
    if (!(error instanceof BagLimitError)) throw error;
    if (error.added) return { outcome: 'addedSome', units: error.added };
    // Nothing was added. If the bag was fuller than the app knew, the shopper has reached the limit. Otherwise the shop
    // is out of stock.
    const roomLeft = getRoomInBag(offer, getState().cart.data.entries ?? []);
    if (roomLeft < quantity) return { outcome: 'limit', room: roomLeft };
    throw error;
  }
}
