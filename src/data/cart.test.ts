import { keyValueStore } from '@/platform/storage';
import { vellsDataSource } from '.';
import { forgetOrderedCart, getCartGuid, switchGuestCartGuid } from './cart';
import { keepCartInMemory } from './cartTesting';
import { member, withBackEnd } from './testing';

const { client, next, log, reset } = withBackEnd();
const { emptyCart } = keepCartInMemory();
const { auth, cart } = vellsDataSource;

const jeans = '10037000602830';
const addToCart = (variantCode = jeans) => cart.addCartItem({ variantCode, quantity: 1 });
const fetchProductCodes = async () => (await cart.fetchCart())?.entries.map(({ product }) => product.code);
const findRequests = async (method: string, text: string) =>
  (await log(text)).filter((request) => request.method === method);
const findCartCreations = async () =>
  (await findRequests('POST', '/carts')).filter(({ path }) => path.endsWith('/carts'));

beforeEach(async () => {
  await reset();
  await keyValueStore.clear();
  emptyCart();
  await auth.logout(false);
  await auth.guestLogin();
});

test('concurrent first requests of a guest create a single cart', async () => {
  await Promise.all([
    cart.fetchCart(),
    addToCart(),
    addToCart(),
    cart.fetchCart({ miniCart: true }),
    getCartGuid(client),
  ]);
  expect(await findCartCreations()).toHaveLength(1);
  expect(await cart.fetchCart()).toMatchObject({ entries: [{ quantity: 2, product: { code: jeans } }] });
});

test('a fetch that finds no cart id uses the cart that a concurrent fetch has created', async () => {
  const { promise: nothingYet, resolve: answer } = Promise.withResolvers<null>();
  jest.spyOn(keyValueStore, 'get').mockReturnValueOnce(nothingYet).mockReturnValueOnce(nothingYet);
  const late = cart.fetchCart();
  const opened = await cart.fetchCart();
  answer(null);
  expect((await late)?.guid).toBe(opened?.guid);
  expect(await findCartCreations()).toHaveLength(1);
});

test('a guest can fill a cart even if the phone cannot store anything', async () => {
  const refusals = [jest.spyOn(keyValueStore, 'set'), jest.spyOn(keyValueStore, 'remove')];
  for (const refusal of refusals) refusal.mockRejectedValue(new Error('full'));
  await addToCart();
  expect(await fetchProductCodes()).toEqual([jeans]);
  expect(await findCartCreations()).toHaveLength(1);
  for (const refusal of refusals) refusal.mockRestore();
  // The next test must not find this cart, whose id is still in memory.
  await forgetOrderedCart(client, await getCartGuid(client));
});

test('concurrent first requests of a member create a single cart', async () => {
  await auth.login(member);
  await Promise.all([addToCart(), cart.fetchCart(), cart.fetchCart()]);
  expect(await findCartCreations()).toHaveLength(1);
});

test('a member who signs in while the previous member’s first cart is being created gets their own cart', async () => {
  await auth.login(member);
  await next({ route: 'POST */carts', delay: 500 });
  const late = cart.fetchCart().catch(() => undefined);
  await new Promise((resolve) => setTimeout(resolve, 200));
  await auth.login({ ...member, username: 'nina@example.com' });
  expect(await cart.fetchCart()).toHaveProperty('guid');
  expect(await late).toBeUndefined();
});

test('a guest cart that the back end has lost is replaced only once', async () => {
  await cart.fetchCart();
  await reset();
  await auth.guestLogin();
  await next({ route: 'GET */carts/*', delay: 300 });
  const guids = (await Promise.all([cart.fetchCart(), cart.fetchCart(), cart.fetchCart()])).map((bag) => bag?.guid);
  expect(new Set(guids).size).toBe(1);
  expect(await findCartCreations()).toHaveLength(1);
  expect(await keyValueStore.get('guest_cart_guid')).toBe(guids[0]);
});

describe('after a sign-in', () => {
  beforeEach(async () => {
    await auth.login(member);
    await cart.fetchCart();
    await auth.guestLogin();
    await addToCart();
    await auth.login(member);
  });

  test('the guest cart is merged into the member’s cart once', async () => {
    const guids = await Promise.all(Array.from({ length: 10 }, () => getCartGuid(client)));
    expect(new Set(guids).size).toBe(1);
    expect(await findCartCreations()).toMatchObject([{}, {}, { query: expect.stringContaining('oldCartId=') }]);
    expect(await fetchProductCodes()).toEqual([jeans]);
    expect(await keyValueStore.get('guest_cart_guid')).toBeNull();
  });

  test.each([
    ['a broken back end', { status: 500, body: {}, times: 2 }],
    ['an expired token', { expiredToken: true, times: 2 }],
    ['a lost connection', { drop: true, times: 2 }],
  ])('the guest cart survives %s during the merge', async (_, failure) => {
    await next({ route: 'POST */users/current/carts', ...failure });
    await cart.fetchCart().catch(() => {});
    expect(await keyValueStore.get('guest_cart_guid')).toBeTruthy();
    expect(await cart.fetchCart()).toMatchObject({ entries: [{ quantity: 1 }] });
  });

  test.each([{ drop: true }, { loseAnswer: true }, { status: 503 }])(
    'the first fetch returns the merged cart, although the merge fails at first with %j',
    async (failure) => {
      await next({ route: 'POST */users/current/carts', ...failure });
      expect(await cart.fetchCart()).toMatchObject({ entries: [{ quantity: 1 }] });
    },
  );

  test('the id of a guest cart that was merged before is deleted', async () => {
    const guests = (await keyValueStore.get('guest_cart_guid')) ?? '';
    await cart.fetchCart();
    await keyValueStore.set('guest_cart_guid', guests);
    expect(await fetchProductCodes()).toEqual([jeans]);
    expect(await keyValueStore.get('guest_cart_guid')).toBeNull();
  });
});

test('a discontinued product stays in the bag, so that the shopper can remove it', async () => {
  await addToCart();
  const body = { guid: '1', entries: [{ entryNumber: 0, quantity: 1, product: null }] };
  await next({ route: 'GET */carts/*', body });
  expect((await cart.fetchCart())?.entries).toEqual([{ entryNumber: 0, quantity: 1, product: {} }]);
});

test('a free gift counts as accepted unless the shop says that it was declined', async () => {
  await addToCart();
  const entries = [{ freeGift: true }, { freeGift: true, fulfilled: false }, { freeGift: true, fulfilled: null }];
  await next({ route: 'GET */carts/*', body: { guid: '1', entries } });
  expect((await cart.fetchCart())?.entries.map(({ fulfilled }) => fulfilled)).toEqual([true, false, true]);
});

test('a cart without an entry list counts as empty', async () => {
  await addToCart();
  await next({ route: 'GET */carts/*', body: { guid: '1', totalItems: 0 } });
  expect(await fetchProductCodes()).toEqual([]);
});

test('an expired token is renewed, and the cart stays the same', async () => {
  await addToCart();
  await next({ route: 'GET */carts/*', expiredToken: true });
  expect(await fetchProductCodes()).toEqual([jeans]);
});

test('an unreadable cart is requested again with a recalculation; if that fails too, the guest keeps the cart id', async () => {
  await addToCart();
  await next({ route: 'GET */carts/*', status: 500 });
  expect(await fetchProductCodes()).toEqual([jeans]);
  expect((await findRequests('GET', '/carts/')).at(-1)?.query).toMatch(/^(?!.*refreshCart).*recalculateCart=true/);
  await next({ route: 'GET */carts/*', drop: true, times: 2 });
  expect(await cart.fetchCart()).toBeUndefined();
  expect(await fetchProductCodes()).toEqual([jeans]);
});

test('a guest has one cart per country', async () => {
  const appCountry = jest.spyOn(client, 'getAppCountry');
  const goTo = async (from: string, to: string) => {
    await switchGuestCartGuid(from, to);
    appCountry.mockReturnValue(to);
  };
  await addToCart();
  const american = await getCartGuid(client);
  await goTo('US', 'CA');
  expect(await fetchProductCodes()).toEqual([]);
  const canadian = await getCartGuid(client);
  await goTo('CA', 'US');
  expect(await getCartGuid(client)).toBe(american);
  expect(await fetchProductCodes()).toEqual([jeans]);
  await goTo('US', 'CA');
  expect(await getCartGuid(client)).toBe(canadian);
  appCountry.mockRestore();
});
