import isEqual from 'lodash/isEqual';
import sumBy from 'lodash/sumBy';
import { createAndLogVellsError, isAnswerLost, VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { endWithPerson, onPersonChanged, rememberPerson } from '@/core/person';
import { runtime } from '@/core/runtime';
import { inTurn } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import type { EntryReplacement, NewEntry } from '@/data/cartEntries';
import type { CartOptions } from '@/data/readCart';
import type { Cart, CartEntry } from '@/records/cart';
import { removeAbandonmentPDP } from '../abandonment';
import { startBagReading } from '../bagReading';
import { flow } from '../flow';
import { ApiRequestStatus, type Dispatch } from '../scheme/record';
import { abandonmentActionCreators } from '../slices/app';
import { cartActionCreators } from '../slices/cart';
import { getState } from '../state';

/** What keeps it from being read, twice in a row, is the connection, nearly always. */
export async function readCart(options?: CartOptions): Promise<Cart> {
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

/** Of the same thing that waits in the same place. */
const unitsOf = ({ variantCode, storeId }: NewEntry, { entries = [] }: Partial<Cart>) =>
  sumBy(entries, ({ product, freeGift, deliveryPointOfService: store, quantity }) =>
    product?.code === variantCode && !freeGift && store?.name === storeId ? quantity : 0,
  );

/** Longer than that, nobody who presses means the same press again. */
const memory = 120_000;

/** What was asked for last, if its answer was lost: nobody knows whether the shop has heard it. */
let unanswered: { entry: NewEntry; before: number; isOver: () => boolean } | undefined;

function remember(entry: NewEntry, before: number) {
  const isSamePerson = rememberPerson();
  const end = Date.now() + memory;
  unanswered = { entry, before, isOver: () => !isSamePerson() || Date.now() > end };
}

/** Puts something into the bag once, however bad the connection is. Gives how many units the shop has taken. */
async function putIntoBag(entry: NewEntry): Promise<number> {
  const { quantity } = entry;
  const lost = unanswered && !unanswered.isOver() && isEqual(unanswered.entry, entry) ? unanswered : undefined;
  const before = lost?.before ?? unitsOf(entry, getState().cart.data);
  const isIn = async () => unitsOf(entry, await readCart()) >= before + quantity;
  // Whoever was told of a failure tries the same again.
  const isDone = lost && (await isIn());
  unanswered = undefined;
  if (isDone) return quantity;
  try {
    const { quantityAdded = quantity } = await vellsDataSource.cart.addCartItem(entry).catch(refuseTooMany);
    return quantityAdded;
  } catch (error) {
    // What has failed within the shop is undone there.
    if (!isAnswerLost(error) || (error as VellsException).responseStatus === 500) throw error;
    const found = await isIn().catch(() => undefined);
    if (found) return quantity;
    // It may still be on its way.
    remember(entry, before);
    throw found === undefined ? createAndLogVellsError({ devNote: 'Add to bag', errorType: 'OutcomeUnknown' }) : error;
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

const addCartItem = flow({
  request: cartActionCreators.addCartItem,
  call: putIntoCurrentBag,
  result: async (added, dispatch, [{ quantity }]): Promise<Partial<Cart>> => {
    // What the shop has taken is not asked for again because the bag can't be read just now.
    const cart = await fetchCartChainActionCreator(dispatch).catch(() => undefined);
    // Headers show the bag only while there is something in it, and some shops have no other way there.
    if (!cart && added && !getState().cart.miniCart) cartActionCreators.setMiniCart(dispatch, 1);
    if (added < quantity) throw new BagLimitError(added);
    return cart ?? getState().cart.data;
  },
  after: (_cart, dispatch, [{ variantCode }]) =>
    abandonmentActionCreators.setAbanonmentPDP(dispatch, removeAbandonmentPDP(variantCode)),
});

/** The one way into the bag. Resolves once all units are in it. */
export const addCartItemChainActionCreator = (dispatch: Dispatch, entry: NewEntry) =>
  inBagTurn(() => addCartItem(dispatch, entry));

export const changeCartItemQtyChainActionCreator = flow({
  request: cartActionCreators.changeCartItemQty,
  call: (change: { cartIndex: number; newQty: number }) =>
    vellsDataSource.cart.changeCartItemQty(change).catch(refuseTooMany),
  result: refreshCart,
});

export const changeCartItemChainActionCreator = flow({
  request: cartActionCreators.changeCartItems,
  call: (entry: EntryReplacement) => vellsDataSource.cart.changeCartItems(entry).catch(refuseTooMany),
  result: refreshCart,
});

export const removeCartItemChainActionCreator = flow({
  request: cartActionCreators.removeCartItem,
  call: (entry: { cartIndex: number }) => vellsDataSource.cart.removeCartItem(entry),
  result: refreshCart,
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
