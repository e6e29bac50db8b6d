import difference from 'lodash/difference';
import isEqual from 'lodash/isEqual';
import sumBy from 'lodash/sumBy';
import uniqBy from 'lodash/uniqBy';
import { nameOfEntry } from '@/commerce/entries';
import { createAndLogVellsError, isAnswerLost, type VellsErrorType, VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { endWithPerson, onPersonChanged, rememberPerson } from '@/core/person';
import { runtime } from '@/core/runtime';
import { inTurn } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import type { EntryReplacement, NewEntry } from '@/data/cartEntries';
import type { CartOptions } from '@/data/readCart';
import { tr, trKeys } from '@/i18n';
import type { Cart, CartEntry } from '@/records/cart';
import { removeAbandonmentPDP } from '../abandonment';
import { startBagReading } from '../bagReading';
import { flow } from '../flow';
import { ApiRequestStatus, type Dispatch } from '../scheme/record';
import { abandonmentActionCreators } from '../slices/app';
import { type CartData, cartActionCreators } from '../slices/cart';
import { getState } from '../state';

/** What keeps it from being read, twice in a row, is the connection, nearly always. */
async function readCart(options?: CartOptions): Promise<Cart> {
  const cart = await vellsDataSource.cart.fetchCart(options);
  if (cart) return cart;
  throw createAndLogVellsError({ devNote: 'There is no cart', errorType: 'NetworkErrorNoReport' });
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

let turns = inTurn();
// Nobody waits for what somebody else has begun.
onPersonChanged(() => {
  turns = inTurn();
});

/**
 * Whatever changes what lies in the bag, one after the other. The shop knows its lines by their numbers, and whatever
 * leaves gives its number to the next one: so each change begins with the bag that the one before it has left, and none
 * with somebody else's. The flows below that name a number are called within a turn.
 */
export function inBagTurn<Result>(change: () => Result | Promise<Result>): Promise<Result> {
  const checkPerson = endWithPerson();
  return turns(() => {
    checkPerson();
    return change();
  });
}

/**
 * Whether the store has the bag as the shop has it. Without its last reading it may lack the last change, and whatever is
 * older than `age` may have been changed on another phone.
 */
export function isBagKnown(age: number): boolean {
  const { data, dataUpdatedAt, requests } = getState().cart;
  const { status } = requests.fetchCart;
  const isRead = status !== ApiRequestStatus.Error && status !== ApiRequestStatus.Pending;
  return data.entries !== undefined && isRead && Date.now() - dataUpdatedAt < age;
}

/** Gives the bag as it was before the change: it may be read while that is under way. */
export async function bagBefore(change: Promise<unknown>): Promise<CartData> {
  const { data } = getState().cart;
  await change;
  return data;
}

/** To put the same into a bag again. */
export const asNew = ({
  product,
  quantity,
  deliveryPointOfService: store,
  egiftCardExtraInfo,
}: CartEntry): NewEntry => ({
  variantCode: product.code,
  quantity,
  storeId: store?.name,
  eGiftCardExtraInfo: egiftCardExtraInfo,
});

/**
 * After something has left the bag. What the connection has sent a second time by itself has hit the thing that took the
 * number of the first one: nobody has asked for that, and it is put back. A free gift goes by itself with what has
 * earned it.
 */
export async function refreshAfterRemoval(
  { guid, entries }: CartData,
  dispatch: Dispatch,
  cartIndex: number,
): Promise<Partial<Cart>> {
  const next = entries?.find(({ entryNumber }) => entryNumber === cartIndex + 1);
  const cart = await fetchCartChainActionCreator(dispatch);
  // What lay in a bag that has become an order is bought.
  if (cart.guid !== guid) return cart;
  if (!next || next.freeGift || cart.entries.some((entry) => nameOfEntry(entry) === nameOfEntry(next))) return cart;
  // A connection that does so may well lose this, too.
  const putBack = () => addWithinTurn(dispatch, asNew(next));
  return putBack().catch((error) => {
    if (isAnswerLost(error)) return putBack();
    throw error;
  });
}

/** The shop has taken fewer units than it was asked to, or none. */
export class BagLimitError extends VellsException {
  constructor(readonly added: number) {
    super({ errorType: 'QuantityUnavailable', devNote: `Added ${added}` });
  }
}

/** A refusal for lack of stock says the same, but in words about an order that could not be placed. */
function refuseTooMany(error: unknown): never {
  throw (error as VellsException).errorType === 'OutOfStock' ? new BagLimitError(0) : error;
}

/** The shop refuses so many, and would take fewer. */
const tooMany: VellsErrorType[] = ['QuantityUnavailable', 'GiftCardMaximumQuantityReached'];

/** Of the same thing that waits in the same place. */
const unitsOf = ({ variantCode, storeId }: NewEntry, { entries = [] }: Partial<Cart>) =>
  sumBy(entries, ({ product, freeGift, deliveryPointOfService: store, quantity }) =>
    product?.code === variantCode && !freeGift && store?.name === storeId ? quantity : 0,
  );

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

const unitsInShop = async (entry: NewEntry) => unitsOf(entry, await readCart());

/** How many units of something the shop has taken, how many are in the bag now, and how many the app knew of before. */
type Addition = { added: number; now: number; before: number };

/**
 * Puts something into the bag once, however bad the connection is. What that has sent a second time by itself looks like
 * what another phone has put in at the same time. So nothing is taken out again: whoever has more than he knows of hears
 * how many there are.
 */
async function putIntoBag(entry: NewEntry): Promise<Addition> {
  const { quantity } = entry;
  const lost = unanswered && !unanswered.isOver() && isEqual(unanswered.entry, entry) ? unanswered : undefined;
  // The store's bag may have been read since, but whoever was told of a failure tries the same again.
  const found = lost && (await unitsInShop(entry));
  unanswered = undefined;
  if (lost && found !== undefined && found >= lost.before + quantity)
    return { added: quantity, now: found, before: lost.before };
  const known = unitsOf(entry, getState().cart.data);
  const before = found ?? (isBagKnown(memory) ? known : await unitsInShop(entry).catch(() => known));
  const allAdded = (now: number) => ({ added: quantity, now, before });
  try {
    const { entry: line, quantityAdded: added = quantity } = await vellsDataSource.cart
      .addCartItem(entry)
      .catch(refuseTooMany);
    // Of a request that was sent twice this is the second answer: the first one has taken all, and this one what was left.
    const now = line?.quantity ?? 0;
    return now === before + quantity + added ? allAdded(now) : { added, now, before };
  } catch (error) {
    const { errorType, responseStatus } = error as VellsException;
    // Or the second one was refused altogether.
    const isIn = tooMany.includes(errorType) && (await unitsInShop(entry).catch(() => before)) === before + quantity;
    if (isIn) return allAdded(before + quantity);
    // What has failed within the shop is undone there.
    if (!isAnswerLost(error) || responseStatus === 500) throw error;
    const now = await unitsInShop(entry).catch(() => undefined);
    if (now !== undefined && now >= before + quantity) return allAdded(now);
    // It may still be on its way: the next attempt looks first.
    remember(entry, before);
    throw now === undefined ? createAndLogVellsError({ devNote: 'Add to bag', errorType: 'OutcomeUnknown' }) : error;
  }
}

/** The bag may have become an order on another phone since it was read: then there is a next one. */
async function putIntoCurrentBag(entry: NewEntry): Promise<Addition> {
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

/**
 * An order has one e-gift card, and a second one to the same person with the same words would only stand in its way: the
 * connection has sent it again by itself.
 */
async function dropRepeatedCards(dispatch: Dispatch, cart: Partial<Cart>): Promise<Partial<Cart>> {
  const cards = cart.entries?.filter(({ egiftCardExtraInfo }) => egiftCardExtraInfo) ?? [];
  const repeated = difference(cards, uniqBy(cards, nameOfEntry));
  if (repeated.length === 0) return cart;
  // Those behind a line that goes get new numbers, so the last one goes first.
  for (const { entryNumber: cartIndex } of repeated.reverse()) await vellsDataSource.cart.removeCartItem({ cartIndex });
  return fetchCartChainActionCreator(dispatch);
}

/** For whoever has the turn already. */
export const addWithinTurn = flow({
  request: cartActionCreators.addCartItem,
  call: putIntoCurrentBag,
  result: async ({ added, now, before }, dispatch, [entry]): Promise<Partial<Cart>> => {
    // What the shop has taken is not asked for again because the bag can't be read just now.
    const cart = await fetchCartChainActionCreator(dispatch)
      .then((read) => dropRepeatedCards(dispatch, read))
      .catch(() => undefined);
    // Headers show the bag only while there is something in it, and some shops have no other way there.
    if (!cart && added && !getState().cart.miniCart) cartActionCreators.setMiniCart(dispatch, 1);
    if (added < entry.quantity) throw new BagLimitError(added);
    const quantity = cart ? unitsOf(entry, cart) : now;
    if (quantity > before + added) runtime.tellAlso(tr.string(trKeys.Bag.UNITS_IN_BAG, { quantity }));
    return cart ?? getState().cart.data;
  },
  after: (_cart, dispatch, [{ variantCode }]) =>
    abandonmentActionCreators.setAbanonmentPDP(dispatch, removeAbandonmentPDP(variantCode)),
});

/** The one way into the bag. Resolves once all units are in it. */
export const addCartItemChainActionCreator = (dispatch: Dispatch, entry: NewEntry) =>
  inBagTurn(() => addWithinTurn(dispatch, entry));

export const changeCartItemQtyChainActionCreator = flow({
  request: cartActionCreators.changeCartItemQty,
  call: (change: { cartIndex: number; newQty: number }) =>
    bagBefore(vellsDataSource.cart.changeCartItemQty(change).catch(refuseTooMany)),
  result: (before, dispatch, [{ cartIndex, newQty }]) =>
    newQty === 0 ? refreshAfterRemoval(before, dispatch, cartIndex) : refreshCart(before, dispatch),
});

export const changeCartItemChainActionCreator = flow({
  request: cartActionCreators.changeCartItems,
  call: (entry: EntryReplacement) => vellsDataSource.cart.changeCartItems(entry).catch(refuseTooMany),
  result: refreshCart,
});

export const removeCartItemChainActionCreator = flow({
  request: cartActionCreators.removeCartItem,
  call: (entry: { cartIndex: number }) => bagBefore(vellsDataSource.cart.removeCartItem(entry)),
  result: (before, dispatch, [{ cartIndex }]) => refreshAfterRemoval(before, dispatch, cartIndex),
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
