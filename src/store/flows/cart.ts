import difference from 'lodash/difference';
import isEqual from 'lodash/isEqual';
import sumBy from 'lodash/sumBy';
import uniqBy from 'lodash/uniqBy';
import { nameOfEntry } from '@/commerce/entries';
import { createAndLogVellsError, isAnswerLost, VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { endWithPerson, rememberPerson } from '@/core/person';
import { runtime } from '@/core/runtime';
import { vellsDataSource } from '@/data';
import type { EntryReplacement, NewEntry } from '@/data/cartEntries';
import type { CartOptions } from '@/data/readCart';
import type { Cart } from '@/records/cart';
import { removeAbandonmentPDP } from '../abandonment';
import { startBagReading } from '../bagReading';
import { flow } from '../flow';
import { ApiRequestStatus, type Dispatch } from '../scheme/record';
import { abandonmentActionCreators } from '../slices/app';
import { cartActionCreators } from '../slices/cart';
import { getState } from '../state';

async function readCart(options?: CartOptions): Promise<Cart> {
  const cart = await vellsDataSource.cart.fetchCart(options);
  if (!cart) throw createAndLogVellsError({ devNote: 'There is no cart' });
  return cart;
}

/** The small form is laid over what the store has; every other one replaces it. */
export const fetchCartChainActionCreator = flow({
  request: cartActionCreators.fetchCart,
  call: readCart,
  question: ([options]) => startBagReading({ isSmall: options?.miniCart }),
  data: (cart) => cart,
  options: ([options]) => ({ fullUpdate: !options?.miniCart }),
  after: (_cart, dispatch) => cartActionCreators.setMiniCart(dispatch, getState().cart.data.entries?.length),
});

/** For what changes the cart: only the back end knows what follows from a change. */
export const refreshCart = (_reply: unknown, dispatch: Dispatch) => fetchCartChainActionCreator(dispatch);

/**
 * After something has left the bag. What the connection has sent a second time by itself has hit the thing that took the
 * number of the first one: nobody has asked for that, and it is put back. A free gift goes by itself with what has
 * earned it.
 */
export async function refreshAfterRemoval(dispatch: Dispatch, cartIndex: number): Promise<Cart> {
  const { guid, entries } = getState().cart.data;
  const next = entries?.find(({ entryNumber }) => entryNumber === cartIndex + 1);
  const cart = await fetchCartChainActionCreator(dispatch);
  // What lay in a bag that has become an order is bought.
  if (cart.guid !== guid) return cart;
  if (!next || next.freeGift || cart.entries.some((entry) => nameOfEntry(entry) === nameOfEntry(next))) return cart;
  const { product, quantity, deliveryPointOfService: store, egiftCardExtraInfo: eGiftCardExtraInfo } = next;
  const entry = { variantCode: product.code, quantity, storeId: store?.name, eGiftCardExtraInfo };
  await vellsDataSource.cart.addCartItem(entry);
  return fetchCartChainActionCreator(dispatch);
}

/** The shop has taken fewer units than it was asked to, or none. */
export class BagLimitError extends VellsException {
  constructor(readonly added: number) {
    super({ errorType: 'QuantityUnavailable', devNote: `Added ${added}` });
  }
}

/** So is a refusal for lack of stock, whose own words tell of an order that could not be placed. */
function refuseTooMany(error: unknown): never {
  throw (error as VellsException).errorType === 'OutOfStock' ? new BagLimitError(0) : error;
}

const unitsOf = (code: string, { entries = [] }: Partial<Cart> = {}) =>
  sumBy(entries, ({ product, quantity }) => (product?.code === code ? quantity : 0));

/** Longer than that, nobody who presses means the same press again. */
const memory = 120_000;

/** A request whose answer was lost: nobody knows whether the shop has heard it. `before`: what the bag held until then. */
let unanswered: { entry: NewEntry; before: number; isOver: () => boolean } | undefined;

function remember(entry: NewEntry, before: number) {
  const isSamePerson = rememberPerson();
  const end = Date.now() + memory;
  unanswered = { entry, before, isOver: () => !isSamePerson() || Date.now() > end };
}

/**
 * For pages that sell: they call it before anybody presses, who would otherwise have to wait until his bag has been read.
 */
export async function readBagAhead(dispatch: Dispatch): Promise<void> {
  const { data, dataUpdatedAt, requests } = getState().cart;
  const isOld = Date.now() - dataUpdatedAt > memory / 2 && requests.fetchCart.status !== ApiRequestStatus.Pending;
  if (data.entries && isOld) await fetchCartChainActionCreator(dispatch).catch(ignore);
}

const unitsInShop = async (code: string) => unitsOf(code, await readCart());

/**
 * How many the shop has after an answer was lost. What the connection has sent a second time by itself is taken back:
 * nobody has asked for it.
 */
async function unitsAfter(
  { variantCode, quantity, storeId, eGiftCardExtraInfo }: NewEntry,
  before: number,
  addedAgain = quantity,
): Promise<number> {
  const bag = await readCart();
  const units = unitsOf(variantCode, bag);
  if (eGiftCardExtraInfo && units > before + quantity) {
    // Each e-gift card has a line of its own, and one that another phone has put in is for somebody else.
    const cards = bag.entries.filter(({ product }) => product.code === variantCode);
    const repeated = difference(cards.slice(before + quantity), uniqBy(cards, nameOfEntry));
    // Those behind a line that goes get new numbers, so the last one goes first.
    for (const { entryNumber: cartIndex } of repeated.reverse())
      await vellsDataSource.cart.removeCartItem({ cartIndex });
    return before + quantity;
  }
  const entry = bag.entries.find(
    ({ product, deliveryPointOfService: store }) => product.code === variantCode && store?.name === storeId,
  );
  if (!addedAgain || units !== before + quantity + addedAgain || !entry) return units;
  const { entryNumber: cartIndex } = entry;
  await vellsDataSource.cart.changeCartItemQty({ cartIndex, newQty: entry.quantity - addedAgain });
  return before + quantity;
}

/** What was put in last, and the entries that the store had then: in those it is missing. */
let latest: { entries?: Cart['entries'] } | undefined;

/** Puts something into the bag once, however bad the connection is, and tells how many units the shop has taken. */
async function putIntoBag(entry: NewEntry): Promise<number> {
  const { variantCode, quantity } = entry;
  const lost = unanswered && !unanswered.isOver() && isEqual(unanswered.entry, entry) ? unanswered : undefined;
  const { data: known, dataUpdatedAt, requests } = getState().cart;
  // Otherwise the last change may be missing in it.
  const isMissingNone =
    requests.fetchCart.status !== ApiRequestStatus.Error &&
    [requests.fetchCart, requests.changeCartItemQty].every(({ status }) => status !== ApiRequestStatus.Pending);
  const isRead = known.entries && known.entries !== latest?.entries && isMissingNone;
  const own = { entries: known.entries };
  latest = own;
  // The store's bag may have been read since, but whoever was told of a failure tries the same again.
  const found = lost && (await unitsAfter(entry, lost.before));
  unanswered = undefined;
  if (lost && found === lost.before + quantity) return quantity;
  // A connection that has rested is the one that sends things twice, and other phones may have changed the bag.
  const isFresh = isRead && Date.now() - dataUpdatedAt < memory;
  const inShop =
    found ?? (isFresh ? unitsOf(variantCode, known) : await unitsInShop(variantCode).catch(() => undefined));
  const before = inShop ?? unitsOf(variantCode, known);
  const isKnown = found !== undefined || (isRead && inShop !== undefined);
  try {
    const { entry: line, quantityAdded = quantity } = await vellsDataSource.cart
      .addCartItem(entry)
      .catch(refuseTooMany);
    // The answer to a repeated request looks like any other, but for what the bag holds then. What was put in from
    // elsewhere at the same time is no repetition.
    const isRepeated = isKnown && latest === own && line?.quantity === before + quantity + quantityAdded;
    // That of an e-gift card says nothing of others like it.
    if (isRepeated || entry.eGiftCardExtraInfo) await unitsAfter(entry, before, quantityAdded).catch(ignore);
    return isRepeated ? quantity : quantityAdded;
  } catch (error) {
    // Too many for the second time: the first one has taken the last that there were.
    if (error instanceof BagLimitError && isKnown) {
      const now = await unitsInShop(variantCode).catch(() => before);
      if (now === before + quantity) return quantity;
    }
    // What has failed within the shop is undone there.
    if (!isAnswerLost(error) || (error as VellsException).responseStatus === 500) throw error;
    const now = await unitsAfter(entry, before).catch(() => undefined);
    if (now === before + quantity) return quantity;
    // It may still be on its way: the next attempt looks first.
    remember(entry, before);
    throw now === undefined ? createAndLogVellsError({ devNote: 'Add to bag', errorType: 'OutcomeUnknown' }) : error;
  }
}

/** The bag may have become an order on another phone since it was read: then there is a next one. */
async function putIntoCurrentBag(entry: NewEntry): Promise<number> {
  const checkPerson = endWithPerson();
  try {
    return await putIntoBag(entry);
  } catch (error) {
    if ((error as VellsException).errorType !== 'CartNotFound') throw error;
    const cart = await readCart();
    checkPerson();
    runtime.keepCart(cart);
    return putIntoBag(entry);
  }
}

/** The one way into the bag. Resolves once all units are in it. */
export const addCartItemChainActionCreator = flow({
  request: cartActionCreators.addCartItem,
  call: putIntoCurrentBag,
  result: async (added, dispatch, [{ quantity }]): Promise<Partial<Cart>> => {
    // What the shop has taken is not asked for again because the bag can't be read just now.
    const cart = await fetchCartChainActionCreator(dispatch).catch(() => getState().cart.data);
    if (added < quantity) throw new BagLimitError(added);
    return cart;
  },
  after: (_cart, dispatch, [{ variantCode }]) =>
    abandonmentActionCreators.setAbanonmentPDP(dispatch, removeAbandonmentPDP(variantCode)),
});

export const changeCartItemQtyChainActionCreator = flow({
  request: cartActionCreators.changeCartItemQty,
  call: (change: { cartIndex: number; newQty: number }) =>
    vellsDataSource.cart.changeCartItemQty(change).catch(refuseTooMany),
  result: (reply, dispatch, [{ cartIndex, newQty }]) =>
    newQty === 0 ? refreshAfterRemoval(dispatch, cartIndex) : refreshCart(reply, dispatch),
});

export const changeCartItemChainActionCreator = flow({
  request: cartActionCreators.changeCartItems,
  call: (entry: EntryReplacement) => vellsDataSource.cart.changeCartItems(entry).catch(refuseTooMany),
  result: refreshCart,
});

export const removeCartItemChainActionCreator = flow({
  request: cartActionCreators.removeCartItem,
  call: (entry: { cartIndex: number }) => vellsDataSource.cart.removeCartItem(entry),
  result: (_reply, dispatch, [{ cartIndex }]) => refreshAfterRemoval(dispatch, cartIndex),
});

export const getVouchersChainActionCreator = flow({
  request: cartActionCreators.getVouchers,
  call: () => vellsDataSource.cart.getVouchers(),
  result: refreshCart,
});

type Refusal = { failure: unknown };

/** For changes after which the bag may cost something else, even where they are refused. */
export const refusalOf = (change: Promise<unknown>): Promise<Refusal | undefined> =>
  change.then(
    () => undefined,
    (failure: unknown) => ({ failure }),
  );

export async function refreshAnyway(refusal: Refusal | undefined, dispatch: Dispatch): Promise<Cart> {
  const reading = fetchCartChainActionCreator(dispatch);
  if (!refusal) return reading;
  await reading.catch(ignore);
  throw refusal.failure;
}

type Voucher = { voucherId: string };

export const addVoucherChainActionCreator = flow({
  request: cartActionCreators.addVoucher,
  call: (voucher: Voucher) => refusalOf(vellsDataSource.cart.addVoucher(voucher)),
  doneFirst: true,
  result: refreshAnyway,
});

export const removeVoucherChainActionCreator = flow({
  request: cartActionCreators.removeVoucher,
  call: (voucher: Voucher) => refusalOf(vellsDataSource.cart.removeVoucher(voucher)),
  doneFirst: true,
  result: refreshAnyway,
});
