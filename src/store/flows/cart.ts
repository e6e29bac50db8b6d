import { createAndLogVellsError } from '@/core/errors';
import { vellsDataSource } from '@/data';
import type { EntryReplacement, NewEntry } from '@/data/cartEntries';
import type { CartOptions } from '@/data/readCart';
import { removeAbandonmentPDP } from '../abandonment';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { abandonmentActionCreators } from '../slices/app';
import { cartActionCreators } from '../slices/cart';

/** The small form is laid over what the store has; every other one replaces it. */
export const fetchCartChainActionCreator = flow({
  request: cartActionCreators.fetchCart,
  call: async (options?: CartOptions) => {
    const cart = await vellsDataSource.cart.fetchCart(options);
    if (!cart) throw createAndLogVellsError({ devNote: 'There is no cart' });
    return cart;
  },
  data: (cart) => cart,
  options: ([options]) => ({ fullUpdate: !options?.miniCart }),
  after: (cart, dispatch) => cartActionCreators.setMiniCart(dispatch, cart.entries?.length),
});

/** For what changes the cart: only the back end knows what follows from a change. */
export const refreshCart = (_reply: unknown, dispatch: Dispatch) => fetchCartChainActionCreator(dispatch);

export const addCartItemChainActionCreator = flow({
  request: cartActionCreators.addCartItem,
  call: (entry: NewEntry) => vellsDataSource.cart.addCartItem(entry),
  result: refreshCart,
  after: (_cart, dispatch, [{ variantCode }]) =>
    abandonmentActionCreators.setAbanonmentPDP(dispatch, removeAbandonmentPDP(variantCode)),
});

export const changeCartItemQtyChainActionCreator = flow({
  request: cartActionCreators.changeCartItemQty,
  call: (change: { cartIndex: number; newQty: number }) => vellsDataSource.cart.changeCartItemQty(change),
  result: refreshCart,
});

export const changeCartItemChainActionCreator = flow({
  request: cartActionCreators.changeCartItems,
  call: (entry: EntryReplacement) => vellsDataSource.cart.changeCartItems(entry),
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

type Voucher = { voucherId: string };

export const addVoucherChainActionCreator = flow({
  request: cartActionCreators.addVoucher,
  call: (voucher: Voucher) => vellsDataSource.cart.addVoucher(voucher),
  doneFirst: true,
  result: refreshCart,
});

export const removeVoucherChainActionCreator = flow({
  request: cartActionCreators.removeVoucher,
  call: (voucher: Voucher) => vellsDataSource.cart.removeVoucher(voucher),
  doneFirst: true,
  result: refreshCart,
});
