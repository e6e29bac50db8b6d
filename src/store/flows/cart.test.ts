import { isAnswerLost, VellsException } from '@/core/errors';
import { setCurrentMember } from '@/core/person';
import { fillRuntime } from '@/core/runtime';
import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import type { Cart } from '@/records/cart';
import { actionCreators } from '../actions';
import { chainActionCreators } from '../chains';
import { requestResult } from '../selectors';
import { withStore } from '../testing';
import { BagLimitError, queueBagChange } from './cart';

const { dispatch, getState, next, reset } = withStore();
const { cart } = chainActionCreators();

const jeans = '10037000602830';
const oneUnit = { variantCode: jeans, quantity: 1 };
const addJeans = (quantity = 1) => cart.addCartItem(dispatch, { variantCode: jeans, quantity });
const getShownQuantities = () => getState().cart.data.entries?.map(({ quantity }) => quantity);
const fetchShopQuantities = async () =>
  (await vellsDataSource.cart.fetchCart())?.entries?.map(({ quantity }) => quantity);
const createLostAnswerError = () => new VellsException({ errorType: 'NetworkError' });

async function signInAsNina() {
  fillRuntime({ hardRestart: async () => {} });
  await vellsDataSource.auth.login({ ...member, username: 'nina@example.com' });
}

beforeEach(async () => {
  await reset();
  await vellsDataSource.auth.guestLogin();
  actionCreators.cart.init(dispatch);
  await cart.fetchCart(dispatch);
});
afterEach(() => jest.restoreAllMocks());

test('if the bag was filled on another phone, only the units that still fit are added, and the flow rejects', async () => {
  await vellsDataSource.cart.addCartItem({ ...oneUnit, quantity: 5 });
  await expect(addJeans(3)).rejects.toMatchObject({ added: 1 });
  await expect(addJeans()).rejects.toBeInstanceOf(BagLimitError);
  expect(getShownQuantities()).toEqual([6]);
});

test('insufficient stock is reported as a quantity problem, not as a failed order', async () => {
  await addJeans();
  const noStock = { status: 400, body: { errors: [{ type: 'InsufficientStockError' }] } };
  await next({ route: 'POST *entries', ...noStock });
  await expect(addJeans()).rejects.toMatchObject({ added: 0, errorType: 'QuantityUnavailable' });
  await next({ route: 'PATCH *entries/0', ...noStock });
  const more = cart.changeCartItemQty(dispatch, { cartIndex: 0, newQty: 5 });
  await expect(more).rejects.toMatchObject({ errorType: 'QuantityUnavailable' });
  expect(await fetchShopQuantities()).toEqual([1]);
});

test('a refused addition fails even if the bag already holds the product', async () => {
  await vellsDataSource.cart.addCartItem(oneUnit);
  for (const status of [400, 500]) {
    await next({ route: 'POST *entries', status });
    await expect(addJeans()).rejects.toMatchObject({ responseStatus: status });
  }
  expect(await fetchShopQuantities()).toEqual([1]);
});

test.each([
  ['the request has not arrived', { arrives: 0, isBagRead: true }, ['lost', 'added'], 1],
  ['only its answer is missing', { arrives: 1, isBagRead: true }, ['added', 'added'], 2],
  ['the outcome is unknown until the next attempt', { arrives: 1, isBagRead: false }, ['lost', 'added'], 1],
])('the connection breaks while a product is added: %s', async (_case, { arrives, isBagRead }, outcomes, quantity) => {
  const { addCartItem } = vellsDataSource.cart;
  jest.spyOn(vellsDataSource.cart, 'addCartItem').mockImplementationOnce(async (entry) => {
    if (arrives) await addCartItem(entry);
    throw createLostAnswerError();
  });
  if (!isBagRead) jest.spyOn(vellsDataSource.cart, 'fetchCart').mockRejectedValueOnce(createLostAnswerError());
  const press = () =>
    addJeans().then(
      () => 'added',
      () => 'lost',
    );
  expect([await press(), await press()]).toEqual(outcomes);
  expect(getShownQuantities()).toEqual([quantity]);
});

test('adding twice adds two pieces, even if the bag could not be read in between', async () => {
  jest.spyOn(vellsDataSource.cart, 'fetchCart').mockRejectedValueOnce(createLostAnswerError());
  await addJeans();
  expect(getShownQuantities()).toEqual([]);
  await addJeans();
  expect(getShownQuantities()).toEqual([2]);
});

test('a retry after an unknown outcome adds the product once, even if the bag was read in between', async () => {
  await next({ route: 'POST *entries', loseAnswer: true });
  await next({ route: 'GET */carts/*', drop: true, times: 2 });
  await expect(addJeans()).rejects.toMatchObject({ errorType: 'OutcomeUnknown' });
  await cart.fetchCart(dispatch);
  await addJeans();
  expect(getShownQuantities()).toEqual([1]);
  await addJeans();
  expect(getShownQuantities()).toEqual([2]);
});

test('while the outcome of an attempt is unknown, the next one adds nothing', async () => {
  await next({ route: 'POST *entries', loseAnswer: true });
  await next({ route: 'GET */carts/*', drop: true, times: 4 });
  for (const _press of [1, 2]) await expect(addJeans()).rejects.toMatchObject({ isVellsError: true });
  await addJeans();
  expect(getShownQuantities()).toEqual([1]);
});

test('an addition succeeds even if the bag cannot be read afterwards, and the header shows the bag', async () => {
  actionCreators.abandonment.setAbanonmentPDP(dispatch, ['100370006']);
  await next({ route: 'GET */carts/*', status: 500, times: 9 });
  await addJeans();
  expect(getState().abandonment.ABANDONED_PDP).toEqual([]);
  expect(requestResult(getState(), 'cart', 'fetchCart')).toMatchObject({ status: 0 });
  expect(getState().cart).toMatchObject({ hasPendingRequest: false, miniCart: 1 });
});

test.each([
  ['opens the bag', () => cart.fetchCart(dispatch)],
  ['adds the first product', () => addJeans()],
])('a shopper who %s without a connection sees a message about the connection', async (_what, run) => {
  await vellsDataSource.auth.login(member);
  actionCreators.cart.init(dispatch);
  await next({ route: '* */carts*', drop: true, times: 20 });
  const failure = await run().catch((error: VellsException) => error);
  expect(failure).toMatchObject({ uiMessage: expect.stringContaining('connection') });
  expect(isAnswerLost(failure)).toBe(true);
});

test('a late answer with an older bag is ignored', async () => {
  const bag = (count: number) => ({ guid: 'bag', entries: Array.from({ length: count }, () => ({})) }) as Cart;
  const answers: ((cart: Cart) => void)[] = [];
  jest
    .spyOn(vellsDataSource.cart, 'fetchCart')
    .mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const [older, newer] = [cart.fetchCart(dispatch), cart.fetchCart(dispatch)];
  answers[1]?.(bag(2));
  await newer;
  answers[0]?.(bag(1));
  await older;
  expect(getState().cart).toMatchObject({ miniCart: 2, data: { entries: [{}, {}] } });
});

test('if the bag becomes an order while it is being read, the old bag is not stored again', async () => {
  let answer = (_cart?: Cart) => {};
  const old = getState().cart.data as Cart;
  jest.spyOn(vellsDataSource.cart, 'fetchCart').mockImplementationOnce(
    () =>
      new Promise((resolve) => {
        answer = resolve;
      }),
  );
  const reading = cart.fetchCart(dispatch);
  actionCreators.cart.init(dispatch);
  answer(old);
  await reading;
  expect(getState().cart.data).toEqual({});
  await cart.fetchCart(dispatch);
  expect(getState().cart.data).toEqual(old);
});

test.each([
  ['addVoucher', true, 'done', ['SAVE10']],
  ['addVoucher', false, 'lost', []],
  ['removeVoucher', true, 'done', []],
  ['removeVoucher', false, 'lost', ['SAVE10']],
] as const)(
  'after a lost answer to %s (carried out by the shop: %s), the app shows the vouchers that the shop has applied',
  async (change, ...expected) => {
    const [isDone, outcome, codes] = expected;
    const voucher = { voucherId: 'SAVE10' };
    await vellsDataSource.cart.addCartItem(oneUnit);
    if (change === 'removeVoucher') await vellsDataSource.cart.addVoucher(voucher);
    await next({ route: '* *vouchers*', [isDone ? 'loseAnswer' : 'drop']: true });
    const result = cart[change](dispatch, voucher).then(
      () => 'done',
      () => 'lost',
    );
    expect(await result).toBe(outcome);
    expect(getState().cart.data.appliedVouchers?.map(({ code }) => code)).toEqual(codes);
  },
);

test('adding twice at the same time adds two pieces', async () => {
  await Promise.all([addJeans(), addJeans()]);
  expect(await fetchShopQuantities()).toEqual([2]);
});

test.each(['changeCartItemQty', 'fetchCart'] as const)(
  'adding a product waits for a running change of the bag (%s)',
  async (step) => {
    await addJeans();
    const send: (...values: never[]) => Promise<unknown> = vellsDataSource.cart[step];
    const [begun, answered] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()];
    jest.spyOn(vellsDataSource.cart, step).mockImplementationOnce(async (...values: unknown[]) => {
      const answer = await send(...(values as never[]));
      begun.resolve();
      await answered.promise;
      return answer as never;
    });
    const change = queueBagChange(() => cart.changeCartItemQty(dispatch, { cartIndex: 0, newQty: 2 }));
    await begun.promise;
    const addition = addJeans();
    answered.resolve();
    await Promise.all([change, addition]);
    expect(await fetchShopQuantities()).toEqual([3]);
  },
);

test('a change of the bag does not wait for a change by the previous member', async () => {
  setCurrentMember('sam@example.com');
  void queueBagChange(() => new Promise(() => {}));
  setCurrentMember();
  await addJeans();
  expect(await fetchShopQuantities()).toEqual([1]);
});

test('after a lost answer, the next member can still add the same product, even if their bag already contains it', async () => {
  await signInAsNina();
  await addJeans();
  await vellsDataSource.auth.login(member);
  await cart.fetchCart(dispatch);
  await next({ route: 'POST *entries', drop: true });
  await expect(addJeans()).rejects.toMatchObject({ errorType: 'NetworkError' });
  await signInAsNina();
  await addJeans();
  expect(await fetchShopQuantities()).toEqual([2]);
});

test('if a member’s bag has become an order on another phone, a late addition does not go into the next member’s bag', async () => {
  await vellsDataSource.auth.login(member);
  jest.spyOn(vellsDataSource.cart, 'addCartItem').mockImplementationOnce(async () => {
    await signInAsNina();
    throw new VellsException({ errorType: 'CartNotFound' });
  });
  await expect(addJeans()).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
  expect(await fetchShopQuantities()).toEqual([]);
});
