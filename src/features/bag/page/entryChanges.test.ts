import sumBy from 'lodash/sumBy';
import { fillRuntime } from '@/core/runtime';
import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import type { CartEntry } from '@/records/cart';
import { actionCreators, chainActionCreators, vkaFlows } from '@/store';
import { withStore } from '@/store/testing';
import { NotificationQueue } from '@/ui/toast';
import { changeQuantity, moveToFavourites, removeEntry } from './entryChanges';

const { dispatch, getState, next } = withStore();
const { cart } = chainActionCreators();
const jeans = { variantCode: '10037000602830', quantity: 1 };
const otherMember = { ...member, username: 'nina@example.com' };

test('delayed changes of one member do not affect the bag of the next member, even if both bags contain the same product', async () => {
  fillRuntime({ hardRestart: async () => {} });
  for (const person of [otherMember, member]) {
    await vellsDataSource.auth.login(person);
    await cart.addCartItem(dispatch, jeans);
  }
  const [entry] = getState().cart.data.entries ?? [];
  if (!entry) throw new Error('Nothing in the bag');
  await next({ route: 'PATCH *entries*', delay: 300 });
  const late = Promise.allSettled([changeQuantity(dispatch, entry, 2), removeEntry(dispatch, entry)]);
  await vellsDataSource.auth.login(otherMember);
  await cart.fetchCart(dispatch);
  expect(getState().cart.data.entries).toHaveLength(1);
  expect(await late).toMatchObject([{ status: 'rejected' }, { reason: { errorType: 'UserCancelledLogin' } }]);
  expect((await vellsDataSource.cart.fetchCart())?.entries).toHaveLength(1);
});

test('if another phone has already removed the entry to ship, removing it again keeps the pickup entry of the same product', async () => {
  await vellsDataSource.auth.login(member);
  for (const _entry of (await cart.fetchCart(dispatch)).entries ?? [])
    await cart.removeCartItem(dispatch, { cartIndex: 0 });
  const trousers = { variantCode: '110020002012', quantity: 1 };
  const toPickUp = { ...trousers, storeId: '1101' };
  await cart.addCartItem(dispatch, trousers);
  const { entries = [] } = await cart.addCartItem(dispatch, toPickUp);
  const parcel = entries.find(({ deliveryPointOfService: store }) => !store);
  if (!parcel) throw new Error('Nothing to be sent');
  // Another phone removes the entry to ship, so the pickup entry gets the number of that entry.
  for (const _entry of entries) await vellsDataSource.cart.removeCartItem({ cartIndex: 0 });
  await vellsDataSource.cart.addCartItem(toPickUp);
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  await removeEntry(dispatch, parcel);
  jest.restoreAllMocks();
  expect((await vellsDataSource.cart.fetchCart())?.entries).toMatchObject([
    { deliveryPointOfService: { name: '1101' } },
  ]);
});

test('if another phone has already removed an e-gift card, removing it again keeps the e-gift card for another recipient', async () => {
  const shop = vellsDataSource.cart;
  await vellsDataSource.auth.login(member);
  for (const _entry of (await shop.fetchCart())?.entries ?? []) await shop.removeCartItem({ cartIndex: 0 });
  const { code } = await shop.giftCardDetails({ giftCardType: 'ELECTRONIC_GIFTCARD' });
  const { swatches } = await shop.eGiftCardSwatches({ pc_9: code });
  const { variantOptions = [] } = await shop.eGiftCardDetailPc9({ pc_9: swatches[0]?.code ?? '' });
  const cardTo = (recipientEmail: string) => ({
    variantCode: variantOptions[0]?.code ?? '',
    quantity: 1,
    eGiftCardExtraInfo: { fromName: 'Sam', toName: 'Friend', message: '', recipientEmail },
  });
  for (const email of ['ann@example.com', 'bo@example.com']) await shop.addCartItem(cardTo(email));
  const [first] = (await cart.fetchCart(dispatch)).entries;
  if (!first) throw new Error('Nothing in the bag');
  await shop.removeCartItem({ cartIndex: 0 });
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  await removeEntry(dispatch, first);
  jest.restoreAllMocks();
  expect((await shop.fetchCart())?.entries).toMatchObject([
    { egiftCardExtraInfo: { recipientEmail: 'bo@example.com' } },
  ]);
});

test('a product that is added while its quantity changes is not lost', async () => {
  await vellsDataSource.auth.login(member);
  for (const _entry of (await cart.fetchCart(dispatch)).entries ?? [])
    await cart.removeCartItem(dispatch, { cartIndex: 0 });
  const [entry] = (await cart.addCartItem(dispatch, jeans)).entries ?? [];
  if (!entry) throw new Error('Nothing in the bag');
  await next({ route: 'PATCH *entries*', delay: 100 });
  await Promise.all([changeQuantity(dispatch, entry, 2), cart.addCartItem(dispatch, jeans)]);
  expect((await vellsDataSource.cart.fetchCart())?.entries).toMatchObject([{ quantity: 3 }]);
});

test('a higher quantity removes the applied gift card and shows a toast about this', async () => {
  await vellsDataSource.auth.login(member);
  const { entries = [] } = await cart.addCartItem(dispatch, jeans);
  await vkaFlows.giftCard.applyGiftCard(dispatch, { giftCardNumber: '600649000000000000025', pin: '1234' });
  const entry = entries.find(({ product }) => product.code === jeans.variantCode);
  if (!entry) throw new Error('Nothing in the bag');
  const enqueue = jest.spyOn(NotificationQueue.getInstance(), 'enqueue').mockReturnValue(undefined);
  const more = entry.quantity + 1;
  expect(await changeQuantity(dispatch, entry, more)).toMatchObject({ now: more });
  expect(enqueue).toHaveBeenCalledWith({ message: 'Gift Card Removed', type: 'neutral' });
  expect(getState().cart.data.additionalPaymentInfos).toBeUndefined();
  jest.restoreAllMocks();
});

test.each([
  ['for a moment', 2, 'fulfilled'],
  ['for longer', 4, 'rejected'],
])(
  'if the bag cannot be read %s after a removal, the next change still affects the right entry',
  async (_how, times, status) => {
    await vellsDataSource.auth.login(member);
    for (const _entry of (await cart.fetchCart(dispatch)).entries ?? [])
      await cart.removeCartItem(dispatch, { cartIndex: 0 });
    for (const variantCode of [jeans.variantCode, '10037000602832', '110020002012'])
      await cart.addCartItem(dispatch, { variantCode, quantity: 1 });
    const [first, second] = getState().cart.data.entries ?? [];
    if (!first || !second) throw new Error('Too little in the bag');
    await next({ route: 'GET */carts/*', status: 503, times });
    const changes = [removeEntry(dispatch, first), changeQuantity(dispatch, second, 3)];
    expect(await Promise.allSettled(changes)).toMatchObject([{ status }, { status: 'fulfilled' }]);
    expect((await vellsDataSource.cart.fetchCart())?.entries).toMatchObject([
      { product: second.product, quantity: 3 },
      { quantity: 1 },
    ]);
  },
);

test.each([
  ['a new quantity', 2, (entry: CartEntry) => changeQuantity(dispatch, entry, 2), { now: 2 }],
  ['a move to the favourites', 2, (entry: CartEntry) => moveToFavourites(dispatch, entry), true],
])(
  'if the bag cannot be read right after %s, the change still counts as successful, and the applied gift card is removed',
  async (_what, times, change, result) => {
    await vellsDataSource.auth.login(member);
    for (const _entry of (await cart.fetchCart(dispatch)).entries ?? [])
      await cart.removeCartItem(dispatch, { cartIndex: 0 });
    await cart.addCartItem(dispatch, { variantCode: '110020002012', quantity: 1 });
    const { entries = [] } = await cart.addCartItem(dispatch, jeans);
    await vkaFlows.giftCard.applyGiftCard(dispatch, { giftCardNumber: '600649000000000000025', pin: '1234' });
    const entry = entries.find(({ product }) => product.code === jeans.variantCode);
    if (!entry) throw new Error('Nothing in the bag');
    await next({ route: 'GET */carts/*', status: 503, times });
    expect(await change(entry)).toEqual(result === true ? true : expect.objectContaining(result));
    expect(getState().cart.data.additionalPaymentInfos).toBeUndefined();
  },
);

describe.each(['vka_local', 'vke_local', 'merak_local'] as const)('two phones with the same bag in %s', (edition) => {
  const { dispatch } = withStore(edition);

  test.each([
    ['removed', (entry: CartEntry) => removeEntry(dispatch, entry)],
    ['changed', (entry: CartEntry) => changeQuantity(dispatch, entry, 3)],
  ])('if the other phone has replaced an entry, the new entry is not %s', async (_change, change) => {
    const shop = vellsDataSource.cart;
    for (const _entry of (await shop.fetchCart())?.entries ?? []) await shop.removeCartItem({ cartIndex: 0 });
    const { entries = [] } = await chainActionCreators().cart.addCartItem(dispatch, jeans);
    const [entry] = entries;
    if (!entry) throw new Error('Nothing in the bag');
    await shop.removeCartItem({ cartIndex: entry.entryNumber });
    await shop.addCartItem({ variantCode: '10037000602832', quantity: 1 });
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 10_000);
    expect(await change(entry)).toBeUndefined();
    jest.restoreAllMocks();
    expect((await shop.fetchCart())?.entries).toMatchObject([{ product: { code: '10037000602832' }, quantity: 1 }]);
  });

  test('a product that is added after the other phone has ordered the bag goes into the next bag', async () => {
    await vellsDataSource.auth.login(member);
    const { cart } = chainActionCreators();
    await cart.addCartItem(dispatch, jeans);
    actionCreators.cart.forceUpdate(dispatch, { guid: '5f0c9f6e-0000-4000-8000-000000000000' });
    const before = sumBy((await vellsDataSource.cart.fetchCart())?.entries, 'quantity');
    expect(sumBy((await cart.addCartItem(dispatch, jeans)).entries, 'quantity')).toBe(before + 1);
  });
});
