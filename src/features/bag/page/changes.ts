import { entryKey } from '@/commerce/entries';
import { ignore } from '@/core/ignore';
import { createPersonGuard } from '@/core/person';
import { vkaDataSource } from '@/data';
import type { CartEntry } from '@/records/cart';
import { ApiRequestStatus, chainActionCreators, type Dispatch, getState } from '@/store';
import { isBagFresh, queueBagChange } from '@/store/flows/cart';
import { dropGiftCard } from '../dropGiftCard';
import { bagEdition } from '../editions';

/** In a bag that was read longer ago the numbers may stand for other things. */
const trusted = 2_000;

const entriesNow = () => getState().cart.data.entries ?? [];

function findAgain(entry: CartEntry): CartEntry | undefined {
  const same = entriesNow().filter((one) => entryKey(one) === entryKey(entry));
  return same.find(({ entryNumber }) => entryNumber === entry.entryNumber) ?? same[0];
}

type Change<Result> = {
  /** Asks the shop for it. */
  send: (current: CartEntry) => Promise<unknown>;
  /** By what the bag has of the entry. Without it, the entry is to leave. */
  isDone?: (now?: CartEntry) => boolean;
  /** What follows once the shop has done it. */
  end?: (before: CartEntry) => Promise<Result>;
};

const hasLeft = (entry?: CartEntry) => entry === undefined;

/**
 * Whatever has failed, the bag shows what the shop knows. Nothing happens to an entry that has left the bag in the
 * meantime, or is as it should be.
 */
function changeEntry<Result>(
  dispatch: Dispatch,
  entry: CartEntry,
  { send, isDone = hasLeft, end }: Change<Result>,
): Promise<Result | undefined> {
  const checkPerson = createPersonGuard();
  return queueBagChange(async () => {
    if (!isBagFresh(trusted)) await chainActionCreators().cart.fetchCart(dispatch);
    const current = findAgain(entry);
    if (!current || isDone(current)) return undefined;
    try {
      await send(current);
    } catch (error) {
      const { status } = getState().cart.requests.fetchCart;
      await chainActionCreators().cart.fetchCart(dispatch).catch(ignore);
      checkPerson();
      // Otherwise the shop has done it, and only its bag could not be read at once.
      if (status !== ApiRequestStatus.Error || !isDone(findAgain(current))) throw error;
    }
    return end?.(current);
  });
}

/** Tells what became of it: the shop may have less than was asked for. */
export const changeQuantity = (dispatch: Dispatch, entry: CartEntry, newQty: number) =>
  changeEntry(dispatch, entry, {
    send: ({ entryNumber: cartIndex }) => chainActionCreators().cart.changeCartItemQty(dispatch, { cartIndex, newQty }),
    isDone: (now) => now?.quantity === newQty,
    async end(before) {
      await dropGiftCard(dispatch);
      return { before: before.quantity, now: findAgain(before)?.quantity ?? 0 };
    },
  });

export const removeEntry = (dispatch: Dispatch, entry: CartEntry) =>
  changeEntry(dispatch, entry, {
    send: ({ entryNumber: cartIndex }) => bagEdition().remove(dispatch, { cartIndex }),
    end: () => dropGiftCard(dispatch),
  });

/** With a store it is picked up there, without one it is sent. */
export const changeDelivery = (dispatch: Dispatch, entry: CartEntry, storeId?: string) =>
  changeEntry(dispatch, entry, {
    send: ({ entryNumber: cartIndex, quantity: newQty, product: { code: productCode } }) =>
      chainActionCreators().cart.changeCartItems(dispatch, { cartIndex, newQty, productCode, storeId }),
    end: () => chainActionCreators().cart.setDeliveryModes(dispatch).catch(ignore),
  });

/** What is a favourite already only leaves the bag. Nothing is told of what has left it before. */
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

/** A gift that nobody wants stays in the bag, but is not sent. */
export const takeGift = (dispatch: Dispatch, entry: CartEntry, optin: boolean) =>
  changeEntry(dispatch, entry, {
    send: ({ entryNumber: cartIndex }) => vkaDataSource.cart.giftWithPurchaseOptinApi({ cartIndex, optin }),
    end: () => chainActionCreators().cart.fetchCart(dispatch),
  });

type Run = () => Promise<unknown>;

/**
 * Quick choices in a row end with the last one; those between that nobody has sent yet are left out. Only the first
 * caller gets something to wait for, which is over when all are.
 */
export function createLatest() {
  let next: Run | undefined;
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
  return (run: Run): Promise<void> | undefined => {
    next = run;
    return isRunning ? undefined : runAll();
  };
}
