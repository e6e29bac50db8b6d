import { VellsClient } from '@/core/client';
import { runtime } from '@/core/runtime';
import { kv } from '@/platform/storage';
import { vellsDataSource } from '.';
import { withCart } from './cartTesting';
import { switchFavoritesListUid } from './favorites';
import { member, withBackEnd } from './testing';

const { next, log, reset } = withBackEnd();
const { forget } = withCart();
const { auth, cart, favorites } = vellsDataSource;

const [jeans, other] = ['10037000602830', '10037000603030'] as const;
const liked = async () => (await favorites.fetchFavorites()).entries.map(({ product }) => product.code).sort();
const like = (productCode: string) => favorites.addFavorite({ productCode });
const active = () => kv.get('guest_favorites_uid');

beforeEach(async () => {
  await reset();
  await kv.clear();
  forget();
  await auth.logout(false);
  await auth.guestLogin();
});

test('if a guest adds the first favourites at the same time, they go into one list', async () => {
  expect(await liked()).toEqual([]);
  expect(await log('/favorites')).toEqual([]);
  await Promise.all([like(jeans), like(other)]);
  expect(await liked()).toEqual([jeans, other]);
  await favorites.removeFavorite({ productCode: jeans });
  expect(await liked()).toEqual([other]);
});

test('a list that the shop no longer knows is replaced by a new one', async () => {
  await kv.set('guest_favorites_uid', 'forgotten');
  await Promise.all([like(jeans), like(other)]);
  expect(await liked()).toEqual([jeans, other]);
});

test('a product that a guest moves from the bag to the favourites is not lost if the answer is lost', async () => {
  await cart.addCartItem({ variantCode: jeans, quantity: 1 });
  const bag = await cart.fetchCart();
  if (bag) runtime.keepCart(bag);
  await next({ route: 'POST *favorites/add/*', loseAnswer: true });
  await favorites.addFavoriteFromCart({ productCode: jeans, cartEntryNumber: 0 });
  expect(await liked()).toEqual([jeans]);
});

test('products move between the bag and the favourites', async () => {
  await cart.addCartItem({ variantCode: jeans, quantity: 1 });
  await favorites.addFavoriteFromCart({ productCode: jeans, cartEntryNumber: 0 });
  expect(await liked()).toEqual([jeans]);
  expect((await cart.fetchCart())?.entries).toEqual([]);
  await favorites.addToCartFromFavorites({ productCode: jeans });
  expect((await cart.fetchCart())?.entries).toHaveLength(1);
});

test('after a sign-in the guest list is merged into the member’s; if that fails, the next read tries again', async () => {
  await like(jeans);
  await auth.login(member);
  await next({ route: 'POST *merge', status: 500 });
  expect(await liked()).toHaveLength(3);
  expect(await active()).toBeTruthy();
  expect(await liked()).toContain(jeans);
  expect(await active()).toBeNull();
  expect((await log('/favorites')).at(-1)?.query).toContain('favoriteId=false');
});

test('concurrent reads merge the guest list once', async () => {
  await like(jeans);
  await auth.login(member);
  await Promise.all([liked(), liked()]);
  expect(await log('/favorites/merge')).toHaveLength(1);
});

test('a guest has one list per country', async () => {
  await like(jeans);
  const american = await active();
  await switchFavoritesListUid('US', 'CA');
  expect(await active()).toBeFalsy();
  await switchFavoritesListUid('CA', 'US');
  expect(await active()).toBe(american);
  await kv.set('guest_favorites_uid', '');
  expect(await liked()).toEqual([jeans]);
});

test('a member whose token could not be renewed at start-up still gets their own list', async () => {
  await auth.login(member);
  const forgetToken = () => VellsClient.getInstance().removeHybrisAuthInfo();
  forgetToken();
  expect(await liked()).toHaveLength(3);
  forgetToken();
  await like(jeans);
  expect(await active()).toBeNull();
  expect(await liked()).toContain(jeans);
});
