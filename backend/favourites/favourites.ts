import { randomUUID } from 'node:crypto';
import type { Favourites } from '../../src/records/favourites.ts';
import { requireBag } from '../cart/bags.ts';
import { addToBag, findLine, removeLine } from '../cart/entries.ts';
import { cartProduct } from '../cart/record.ts';
import type { Variant } from '../catalogue/catalogue.ts';
import { countryOf } from '../countries.ts';
import { type Call, type Handler, refusal } from '../http/call.ts';
import { requireRecord } from '../http/fields.ts';
import { languageOf } from '../languages/languages.ts';
import { requireMember, requireToken } from '../members/session.ts';

/** `codes` are product codes as the shopper saved them, with or without a size. The newest comes first. */
export type FavouriteList = { id: string; codes: string[] };

const maxFavourites = 100;

/** A member's list has the member's id. A guest's list has a random id that the app stores. */
export class FavouriteLists {
  #all = new Map<string, FavouriteList>();

  find(id: string | null): FavouriteList | undefined {
    return this.#all.get(id ?? '');
  }

  findOrCreate(id: string = randomUUID()): FavouriteList {
    const list = this.find(id) ?? { id, codes: [] };
    this.#all.set(id, list);
    return list;
  }

  remove({ id }: FavouriteList) {
    this.#all.delete(id);
  }
}

/** A member's list is only found with the member's token. An id in the request only finds guests' lists. */
function findList(call: Call): FavouriteList | undefined {
  const { member } = requireToken(call);
  const { favourites, members } = call.shop;
  if (member) return favourites.findOrCreate(member.id);
  const id = call.query.get('favoriteId');
  return members.find(id) ? undefined : favourites.find(id);
}

/** Returns the product size with this code. If the code only names a colour, returns the colour's first size. */
export function requireVariant({ shop }: Call, code: string): Variant {
  const variant = shop.catalogue.findVariant(code) ?? shop.catalogue.findItem(code)?.variants[0];
  if (!variant) throw refusal('UnknownIdentifierError', `There is no product ${code}`);
  return variant;
}

export function addFavourite({ codes }: FavouriteList, code: string) {
  if (codes.includes(code)) return;
  if (codes.length >= maxFavourites) throw refusal('FavoritesError', 'MaxQuantityExceeded');
  codes.unshift(code);
}

const readFavourites: Handler = (call): Favourites => {
  const list = findList(call);
  const reader = { country: countryOf(call.params.site), language: languageOf(call.query) };
  return {
    favoriteId: list?.id ?? '',
    entries: (list?.codes ?? []).map((code, entryNumber) => {
      const variant = requireVariant(call, code);
      const product = cartProduct(call.shop, variant, reader);
      return { entryNumber, product: code === variant.code ? product : { ...product, code, baseOptions: [] } };
    }),
  };
};

const saveFavourite: Handler = (call) => {
  const { product = '' } = call.params;
  requireVariant(call, product);
  const list = findList(call) ?? call.shop.favourites.findOrCreate();
  addFavourite(list, product);
  return { favoriteId: list.id };
};

const removeFavourite: Handler = (call) => {
  const list = findList(call);
  if (!list) throw refusal('UnknownIdentifierError', 'There is no such list');
  list.codes = list.codes.filter((code) => code !== call.params.product);
  return { favoriteId: list.id };
};

const mergeGuestList: Handler = (call) => {
  const { id } = requireMember(call);
  const { favourites, members } = call.shop;
  const memberList = favourites.findOrCreate(id);
  const guestList = favourites.find(call.query.get('favoriteId'));
  if (guestList && !members.find(guestList.id)) {
    for (const code of guestList.codes.toReversed()) addFavourite(memberList, code);
    favourites.remove(guestList);
  }
  return { favoriteId: memberList.id };
};

const moveFromBag: Handler = (call) => {
  const bag = requireBag(call);
  const line = findLine(bag, call.params.entry);
  const list = findList(call) ?? call.shop.favourites.findOrCreate();
  addFavourite(list, line.variant.code);
  removeLine(bag, line);
  return { favoriteId: list.id };
};

const putInBag: Handler = (call) => {
  const bag = requireBag(call);
  const { code } = requireRecord(call.body, 'product');
  return addToBag(bag, requireVariant(call, String(code)).code, 1, call);
};

export const favouriteRoutes = {
  'GET /users/:user/favorites': readFavourites,
  'POST /users/:user/favorites/add/:product': saveFavourite,
  'POST /users/:user/favorites/remove/:product': removeFavourite,
  'POST /users/:user/favorites/merge': mergeGuestList,
  'POST /users/:user/carts/:cart/favorites/add/:product/entries/:entry': moveFromBag,
  'POST /users/:user/carts/:cart/favorites/addtoCart': putInBag,
};
