import { fillRuntime, runtime } from '@/core/runtime';
import type { Cart } from '@/records/cart';
import { vellsDataSource } from '.';

/** Keeps carts as the store does. For the tests of a file that runs the back end. */
export function withCart() {
  let data: Partial<Cart> = {};

  beforeAll(() => {
    const { getState } = runtime;
    fillRuntime({
      getState: () => ({ ...getState(), cart: { data } }),
      keepCart: (cart) => {
        data = cart;
      },
      mergeCart: vellsDataSource.cart.mergeCart,
    });
  });

  return {
    /** The store's cart after an order or a log-out. */
    forget: () => {
      data = {};
    },
  };
}
