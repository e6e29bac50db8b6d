import { addMissingFlows } from './chains';

test('a flow that the edition lacks rejects instead of crashing', async () => {
  const [fetchCart, fetchWishlist] = [jest.fn(), jest.fn()];
  const { vka, vke, merak } = addMissingFlows({
    vka: { cart: { fetchCart } },
    vke: {},
    merak: { cart: {}, favorites: { fetchWishlist } },
  });
  expect(vka.cart?.fetchCart).toBe(fetchCart);
  expect(merak.favorites?.fetchWishlist).toBe(fetchWishlist);
  for (const flow of [vke.cart?.fetchCart, merak.cart?.fetchCart, vka.favorites?.fetchWishlist])
    await expect((flow as () => Promise<unknown>)()).rejects.toThrow('action create not available');
  expect(fetchCart).not.toHaveBeenCalled();
});
