import { VellsClient } from '@/core/client';
import { runtime } from '@/core/runtime';
import { keyValueStore } from '@/platform/storage';
import { vellsDataSource } from '.';
import { keepCartInMemory } from './cartTesting';
import { switchFavoritesListUid } from './favorites';
import { member, withBackEnd } from './testing';

const { next, log, reset } = withBackEnd();
const { emptyCart } = keepCartInMemory();
const { auth, cart, favorites } = vellsDataSource;

const [jeans, other] = ['10037000602830', '10037000603030'] as const;
const fetchFavouriteCodes = async () =>
  (await favorites.fetchFavorites()).entries.map(({ product }) => product.code).sort();
const addFavourite = (productCode: string) => favorites.addFavorite({ productCode });
const getActiveListId = () => keyValueStore.get('guest_favorites_uid');

beforeEach(async () => {
  await reset();
  await keyValueStore.clear();
  emptyCart();
  await auth.logout(false);
  await auth.guestLogin();
});

test('if a guest adds the first favourites at the same time, they go into one list', async () => {
  expect(await fetchFavouriteCodes()).toEqual([]);
  expect(await log('/favorites')).toEqual([]);
  await Promise.all([addFavourite(jeans), addFavourite(other)]);
  expect(await fetchFavouriteCodes()).toEqual([jeans, other]);
  await favorites.removeFavorite({ productCode: jeans });
  expect(await fetchFavouriteCodes()).toEqual([other]);
});

test('a list that the shop no longer knows is replaced by a new one', async () => {
  await keyValueStore.set('guest_favorites_uid', 'forgotten');
  await Promise.all([addFavourite(jeans), addFavourite(other)]);
  expect(await fetchFavouriteCodes()).toEqual([jeans, other]);
});

test('a product that a guest moves from the bag to the favourites is not lost if the answer is lost', async () => {
  await cart.addCartItem({ variantCode: jeans, quantity: 1 });
  const bag = await cart.fetchCart();
  if (bag) runtime.setCart(bag);
  await next({ route: 'POST *favorites/add/*', loseAnswer: true });
  await favorites.addFavoriteFromCart({ productCode: jeans, cartEntryNumber: 0 });
  expect(await fetchFavouriteCodes()).toEqual([jeans]);
});

test('products move between the bag and the favourites', async () => {
  await cart.addCartItem({ variantCode: jeans, quantity: 1 });
  await favorites.addFavoriteFromCart({ productCode: jeans, cartEntryNumber: 0 });
  expect(await fetchFavouriteCodes()).toEqual([jeans]);
  expect((await cart.fetchCart())?.entries).toEqual([]);
  await favorites.addToCartFromFavorites({ productCode: jeans });
  expect((await cart.fetchCart())?.entries).toHaveLength(1);
});

test('after a sign-in the guest list is merged into the member’s; if that fails, the next read tries again', async () => {
  await addFavourite(jeans);
  await auth.login(member);
  await next({ route: 'POST *merge', status: 500 });
  expect(await fetchFavouriteCodes()).toHaveLength(3);
  expect(await getActiveListId()).toBeTruthy();
  expect(await fetchFavouriteCodes()).toContain(jeans);
  expect(await getActiveListId()).toBeNull();
  expect((await log('/favorites')).at(-1)?.query).toContain('favoriteId=false');
});

test('concurrent reads merge the guest list once', async () => {
  await addFavourite(jeans);
  await auth.login(member);
  await Promise.all([fetchFavouriteCodes(), fetchFavouriteCodes()]);
  expect(await log('/favorites/merge')).toHaveLength(1);
});

test('a guest has one list per country', async () => {
  await addFavourite(jeans);
  const american = await getActiveListId();
  await switchFavoritesListUid('US', 'CA');
  expect(await getActiveListId()).toBeFalsy();
  await switchFavoritesListUid('CA', 'US');
  expect(await getActiveListId()).toBe(american);
  await keyValueStore.set('guest_favorites_uid', '');
  expect(await fetchFavouriteCodes()).toEqual([jeans]);
});

test('a member whose token could not be renewed at start-up still gets their own list', async () => {
  await auth.login(member);
  const forgetToken = () => VellsClient.getInstance().removeHybrisAuthInfo();
  forgetToken();
  expect(await fetchFavouriteCodes()).toHaveLength(3);
  forgetToken();
  await addFavourite(jeans);
  expect(await getActiveListId()).toBeNull();
  expect(await fetchFavouriteCodes()).toContain(jeans);
});
