import { fillRuntime, runtime } from '@/core/runtime';
import type { Cart } from '@/records/cart';
import { vellsDataSource } from '.';

/** Keeps the cart in memory, as the app state does, for test files that run the back end. */
export function keepCartInMemory() {
  let data: Partial<Cart> = {};

  beforeAll(() => {
    const { getState } = runtime;
    fillRuntime({
      getState: () => ({ ...getState(), cart: { data } }),
      setCart: (cart) => {
        data = cart;
      },
      mergeCart: vellsDataSource.cart.mergeCart,
    });
  });

  return {
    /** Empties the cart, as the app does after an order or a log-out. */
    emptyCart: () => {
      data = {};
    },
  };
}
