import type { Cart } from '../../src/records/cart.ts';
import type { Favourites } from '../../src/records/favourites.ts';
import { signIns } from '../members/seeds.ts';
import { type BackEnd, startBackEnd } from '../server.ts';
import { findInStock, Phone } from '../testing.ts';

let backEnd: BackEnd;
beforeAll(async () => {
  backEnd = await startBackEnd();
});
afterAll(() => backEnd.close());

test('a guest’s favourites move into the member’s list, and a favourite moves into the bag and back', async () => {
  const phone = await new Phone(backEnd).becomeGuest();
  const ask = <Body>(method: string, path: string, options = {}) =>
    phone.sendRequest<Body>(method, `/mule/vma/consumer/v1/vellUSSite/users/${phone.user}${path}`, options);
  const codes = async (favoriteId: string) =>
    (await ask<Favourites>('GET', '/favorites', { query: { favoriteId } })).body.entries.map(
      ({ product }) => product.code,
    );

  const shirt = findInStock('shirt');
  const colour = findInStock('hoodie').slice(0, 9);
  const { favoriteId } = (await ask<Favourites>('POST', `/favorites/add/${shirt}`)).body;
  await ask('POST', `/favorites/add/${colour}`, { query: { favoriteId } });
  expect(await codes(favoriteId)).toEqual([colour, shirt]);

  await phone.signIn(signIns.newcomer);
  await ask('POST', '/favorites/merge', { query: { favoriteId } });
  expect(await codes('false')).toEqual([colour, shirt]);

  const { guid } = (await phone.sendToShop<Cart>('POST', '/carts')).body;
  await ask('POST', `/carts/${guid}/favorites/addtoCart`, { body: { product: { code: shirt } } });
  await ask('POST', `/favorites/remove/${shirt}`, { query: { favoriteId: 'false' } });
  expect(await codes('false')).toEqual([colour]);
  await ask('POST', `/carts/${guid}/favorites/add/${shirt}/entries/0`, { query: { favoriteId: 'false' } });
  expect(await codes('false')).toEqual([shirt, colour]);
  expect((await phone.sendToShop('GET', '/carts/current')).body).not.toHaveProperty('entries');
});
