import { getEntryKey } from '@/commerce/entries';
import { ignore } from '@/core/ignore';
import { createPersonGuard } from '@/core/person';
import { vkaDataSource } from '@/data';
import type { CartEntry } from '@/records/cart';
import { ApiRequestStatus, chainActionCreators, type Dispatch, getState } from '@/store';
import { isBagFresh, queueBagChange } from '@/store/flows/cart';
import { dropGiftCard } from '../dropGiftCard';
import { bagEdition } from '../editions';

/** In milliseconds. If the bag was read longer ago, its entry numbers may have changed. */
const maxBagAge = 2_000;

const getEntries = () => getState().cart.data.entries ?? [];

function findCurrentEntry(entry: CartEntry): CartEntry | undefined {
  const matches = getEntries().filter((current) => getEntryKey(current) === getEntryKey(entry));
  return matches.find(({ entryNumber }) => entryNumber === entry.entryNumber) ?? matches[0];
}

type EntryChange<Result> = {
  send: (current: CartEntry) => Promise<unknown>;
  /**
   * Whether the change is already done. `now` is the current entry, or undefined if it has left the bag. By default,
   * the change is done when the entry has left the bag.
   */
  isDone?: (now?: CartEntry) => boolean;
  /** Runs after the shop has made the change. */
  end?: (before: CartEntry) => Promise<Result>;
};

const isRemoved = (entry?: CartEntry) => entry === undefined;

/**
 * Finds the entry in the current bag and changes it. Does nothing if the entry has left the bag or the change is
 * already done. After a failure, reads the bag again, so that the page shows the shop's version.
 */
function changeEntry<Result>(
  dispatch: Dispatch,
  entry: CartEntry,
  { send, isDone = isRemoved, end }: EntryChange<Result>,
): Promise<Result | undefined> {
  const checkPerson = createPersonGuard();
  return queueBagChange(async () => {
    if (!isBagFresh(maxBagAge)) await chainActionCreators().cart.fetchCart(dispatch);
    const current = findCurrentEntry(entry);
    if (!current || isDone(current)) return undefined;
    try {
      await send(current);
    } catch (error) {
      const { status } = getState().cart.requests.fetchCart;
      await chainActionCreators().cart.fetchCart(dispatch).catch(ignore);
      checkPerson();
      // `send` changes the bag and then reads it. If only the reading has failed, the change has worked, and the entry
      // in the newly read bag shows this.
      if (status !== ApiRequestStatus.Error || !isDone(findCurrentEntry(current))) throw error;
    }
    return end?.(current);
  });
}

/** Resolves to the old and the new quantity, because the shop may have less in stock than requested. */
export const changeQuantity = (dispatch: Dispatch, entry: CartEntry, newQty: number) =>
  changeEntry(dispatch, entry, {
    send: ({ entryNumber: cartIndex }) => chainActionCreators().cart.changeCartItemQty(dispatch, { cartIndex, newQty }),
    isDone: (now) => now?.quantity === newQty,
    async end(before) {
      await dropGiftCard(dispatch);
      return { before: before.quantity, now: findCurrentEntry(before)?.quantity ?? 0 };
    },
  });

export const removeEntry = (dispatch: Dispatch, entry: CartEntry) =>
  changeEntry(dispatch, entry, {
    send: ({ entryNumber: cartIndex }) => bagEdition().remove(dispatch, { cartIndex }),
    end: () => dropGiftCard(dispatch),
  });

/** With a `storeId`, the entry is picked up in that store. Without one, it is shipped. */
export const changeDelivery = (dispatch: Dispatch, entry: CartEntry, storeId?: string) =>
  changeEntry(dispatch, entry, {
    send: ({ entryNumber: cartIndex, quantity: newQty, product: { code: productCode } }) =>
      chainActionCreators().cart.changeCartItems(dispatch, { cartIndex, newQty, productCode, storeId }),
    end: () => chainActionCreators().cart.setDeliveryModes(dispatch).catch(ignore),
  });

/**
 * Resolves to true, or to `undefined` if the entry had already left the bag. A product that is already a favourite is
 * only removed from the bag.
 */
export const moveToFavourites = (dispatch: Dispatch, entry: CartEntry) =>
  changeEntry(dispatch, entry, {
    send({ entryNumber: cartIndex, product: { code } }) {
      const { remove, moveToFavourites } = bagEdition();
      const isFavourite = Object.hasOwn(getState().favorites.data.productCodes ?? {}, code);
      return isFavourite ? remove(dispatch, { cartIndex }) : moveToFavourites(dispatch, code, { cartIndex });
    },
    async end() {
      await dropGiftCard(dispatch);
      return true;
    },
  });

/** Accepts or declines a free gift. A declined gift stays in the bag, but is not shipped. */
export const saveGiftChoice = (dispatch: Dispatch, entry: CartEntry, optin: boolean) =>
  changeEntry(dispatch, entry, {
    send: ({ entryNumber: cartIndex }) => vkaDataSource.cart.giftWithPurchaseOptinApi({ cartIndex, optin }),
    end: () => chainActionCreators().cart.fetchCart(dispatch),
  });

type QueuedChange = () => Promise<unknown>;

/**
 * Runs changes one after another, and skips those that a newer one has replaced before they started. The first call
 * returns a promise for all of them; calls while it is pending return `undefined`.
 */
export function createLatestRunner() {
  let next: QueuedChange | undefined;
  let isRunning = false;
  async function runAll() {
    isRunning = true;
    let failure: unknown;
    while (next) {
      const run = next;
      next = undefined;
      failure = await run().then(
        () => undefined,
        (error) => error,
      );
    }
    isRunning = false;
    if (failure) throw failure;
  }
  return (run: QueuedChange): Promise<void> | undefined => {
    next = run;
    return isRunning ? undefined : runAll();
  };
}
