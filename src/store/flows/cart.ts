import isEqual from 'lodash/isEqual';
import sumBy from 'lodash/sumBy';
import { createAndLogVellsError, isAnswerLost, VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { createPersonGuard, rememberPerson } from '@/core/person';
import { runtime } from '@/core/runtime';
import { createPersonQueue } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import { requireCart } from '@/data/cart';
import type { EntryReplacement, NewEntry } from '@/data/cartEntries';
import type { CartOptions } from '@/data/readCart';
import type { Cart, CartEntry } from '@/records/cart';
import { removeAbandonmentPDP } from '../abandonment';
import { createBagReadGuard } from '../bagReading';
import { flow } from '../flow';
import { ApiRequestStatus, type Dispatch } from '../scheme/record';
import { abandonmentActionCreators } from '../slices/app';
import { cartActionCreators } from '../slices/cart';
import { getState } from '../state';

export const fetchCurrentCart = async (options?: CartOptions) =>
  requireCart(await vellsDataSource.cart.fetchCart(options));

/** A mini cart is merged into the stored cart; a full cart replaces it. */
export const fetchCartChainActionCreator = flow({
  request: cartActionCreators.fetchCart,
  call: fetchCurrentCart,
  raceGuard: ([options]) => createBagReadGuard({ isSmall: options?.miniCart }),
  data: (cart) => cart,
  options: ([options]) => ({ fullUpdate: !options?.miniCart }),
  after: (_cart, dispatch) => cartActionCreators.setMiniCart(dispatch, getState().cart.data.entries?.length),
});

/** Reads the cart after a change, because only the back end knows the resulting entries and prices. */
export const refreshCart = (_reply: unknown, dispatch: Dispatch) => fetchCartChainActionCreator(dispatch);

/**
 * Runs changes of the bag one at a time. The shop identifies entries by number, and a removed entry passes its number
 * on to the next one. So each change must start from the result of the previous one, and never from another person's
 * bag. Wrap each call of a flow that takes an entry number in `queueBagChange`.
 */
export const queueBagChange = createPersonQueue();

/**
 * Returns true if the stored bag need not be read again: the last read has succeeded, and is less than `maxAge`
 * milliseconds old. An older bag may have been changed on another phone.
 */
export function isBagFresh(maxAge: number): boolean {
  const { data, dataUpdatedAt, requests } = getState().cart;
  const { status } = requests.fetchCart;
  const isRead = status !== ApiRequestStatus.Error && status !== ApiRequestStatus.Pending;
  return data.entries !== undefined && isRead && Date.now() - dataUpdatedAt < maxAge;
}

/** Converts an entry so that it can be added to a bag again. */
export const toNewEntry = ({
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

/** The shop accepted fewer units than requested, or none. */
export class BagLimitError extends VellsException {
  constructor(readonly added: number) {
    super({ errorType: 'QuantityUnavailable', devNote: `Added ${added}` });
  }
}

/** The text of an "OutOfStock" error is about a failed order, so a `BagLimitError` replaces it. */
function rethrowAsLimitError(error: unknown): never {
  throw (error as VellsException).errorType === 'OutOfStock' ? new BagLimitError(0) : error;
}

/** Returns how many units of the product are in the bag for the same store, or for shipping. */
const getQuantityInBag = ({ variantCode, storeId }: NewEntry, { entries = [] }: Partial<Cart>) =>
  sumBy(entries, ({ product, freeGift, deliveryPointOfService: store, quantity }) =>
    product?.code === variantCode && !freeGift && store?.name === storeId ? quantity : 0,
  );

/** After this time, adding the same product again is a new request and not a retry. */
const retryPeriod = 120_000;

/** The last addition to the bag whose answer was lost, so it is unknown whether the request reached the shop. */
let unansweredAddition: { entry: NewEntry; before: number; isOver: () => boolean } | undefined;

function rememberUnanswered(entry: NewEntry, before: number) {
  const isSamePerson = rememberPerson();
  const end = Date.now() + retryPeriod;
  unansweredAddition = { entry, before, isOver: () => !isSamePerson() || Date.now() > end };
}

/**
 * Adds a product, unless a retry finds that the first attempt has already added it. Returns how many units the shop has
 * accepted.
 */
async function putIntoBag(entry: NewEntry): Promise<number> {
  const { quantity } = entry;
  const earlierAttempt =
    unansweredAddition && !unansweredAddition.isOver() && isEqual(unansweredAddition.entry, entry)
      ? unansweredAddition
      : undefined;
  const before = earlierAttempt?.before ?? getQuantityInBag(entry, getState().cart.data);
  const isInBag = async () => getQuantityInBag(entry, await fetchCurrentCart()) >= before + quantity;
  // This may be a retry of an addition that did reach the shop. Then nothing is added again.
  const isDone = earlierAttempt && (await isInBag());
  unansweredAddition = undefined;
  if (isDone) return quantity;
  try {
    const { quantityAdded = quantity } = await vellsDataSource.cart.addCartItem(entry).catch(rethrowAsLimitError);
    return quantityAdded;
  } catch (error) {
    // A 500 means that the shop has rolled the addition back, so the product is certainly not in the bag.
    if (!isAnswerLost(error) || (error as VellsException).responseStatus === 500) throw error;
    const isAdded = await isInBag().catch(() => undefined);
    if (isAdded) return quantity;
    // The request may still reach the shop, so the next attempt first checks the bag.
    rememberUnanswered(entry, before);
    throw isAdded === undefined
      ? createAndLogVellsError({ devNote: 'Add to bag', errorType: 'OutcomeUnknown' })
      : error;
  }
}

/**
 * Adds a product to the current bag. The stored bag may have become an order on another phone, and then the product
 * goes into the new bag.
 */
async function putIntoCurrentBag(entry: NewEntry): Promise<number> {
  const checkPerson = createPersonGuard();
  try {
    return await putIntoBag(entry);
  } catch (error) {
    if ((error as VellsException).errorType !== 'CartNotFound') throw error;
    const cart = await fetchCurrentCart();
    checkPerson();
    runtime.setCart(cart);
    return putIntoBag(entry);
  }
}

const addCartItem = flow({
  request: cartActionCreators.addCartItem,
  call: putIntoCurrentBag,
  result: async (addedQuantity, dispatch, [{ quantity }]): Promise<Partial<Cart>> => {
    // A failed read must not fail the flow, or the shopper would add the product again.
    const cart = await fetchCartChainActionCreator(dispatch).catch(() => undefined);
    // The header shows the button for the bag only if `miniCart` is not 0. Without a tab for the bag, there is no other
    // way to open it.
    if (!cart && addedQuantity && !getState().cart.miniCart) cartActionCreators.setMiniCart(dispatch, 1);
    if (addedQuantity < quantity) throw new BagLimitError(addedQuantity);
    return cart ?? getState().cart.data;
  },
  after: (_cart, dispatch, [{ variantCode }]) =>
    abandonmentActionCreators.setAbanonmentPDP(dispatch, removeAbandonmentPDP(variantCode)),
});

/** All additions to the bag must use this flow. Resolves once all units are in the bag. */
export const addCartItemChainActionCreator = (dispatch: Dispatch, entry: NewEntry) =>
  queueBagChange(() => addCartItem(dispatch, entry));

export const changeCartItemQtyChainActionCreator = flow({
  request: cartActionCreators.changeCartItemQty,
  call: (change: { cartIndex: number; newQty: number }) =>
    vellsDataSource.cart.changeCartItemQty(change).catch(rethrowAsLimitError),
  result: refreshCart,
});

export const changeCartItemChainActionCreator = flow({
  request: cartActionCreators.changeCartItems,
  call: (entry: EntryReplacement) => vellsDataSource.cart.changeCartItems(entry).catch(rethrowAsLimitError),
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

/**
 * Resolves to the refusal instead of rejecting, so that the bag can be read first: even a refused change may affect the
 * bag's price.
 */
export const catchRefusal = (change: Promise<unknown>): Promise<Refusal | undefined> =>
  change.then(
    () => undefined,
    (failure: unknown) => ({ failure }),
  );

export async function refreshAndRethrow(refusal: Refusal | undefined, dispatch: Dispatch): Promise<Cart> {
  const reading = fetchCartChainActionCreator(dispatch);
  if (!refusal) return reading;
  await reading.catch(ignore);
  throw refusal.failure;
}

type Voucher = { voucherId: string };

export const addVoucherChainActionCreator = flow({
  request: cartActionCreators.addVoucher,
  call: (voucher: Voucher) => catchRefusal(vellsDataSource.cart.addVoucher(voucher)),
  isDoneBeforeResult: true,
  result: refreshAndRethrow,
});

export const removeVoucherChainActionCreator = flow({
  request: cartActionCreators.removeVoucher,
  call: (voucher: Voucher) => catchRefusal(vellsDataSource.cart.removeVoucher(voucher)),
  isDoneBeforeResult: true,
  result: refreshAndRethrow,
});
