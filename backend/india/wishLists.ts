import type { WishList, WishLists } from '../../src/records/india.ts';
import { cartProduct } from '../cart/record.ts';
import { productRecord } from '../catalogue/records.ts';
import { addFavourite, type FavouriteList, requireVariant } from '../favourites/favourites.ts';
import { type Call, type Handler, refusal } from '../http/call.ts';
import { requireFields } from '../http/fields.ts';
import { requireMember } from '../members/session.ts';

const idOf = ({ id }: FavouriteList): string => `list-${id}`;

/** India's app expects the oldest entry first. */
const wishList = (list: FavouriteList, call: Call): WishList => ({
  id: idOf(list),
  name: 'My favorites',
  entries: list.codes.toReversed().map((code) => {
    const variant = requireVariant(call, code);
    const { galleryImageList } = productRecord(call.shop, variant.item, 'IN');
    return {
      id: `wish-${code}`,
      productId: code,
      quantity: 1,
      product: { ...cartProduct(call.shop, variant, { country: 'IN' }), code, galleryImageList },
    };
  }),
});

/** A member has no list until the app creates one. */
const read: Handler = (call): WishLists => {
  const list = call.shop.favourites.find(requireMember(call).id);
  return { limit: 1, data: list ? [wishList(list, call)] : [], total: list ? 1 : 0 };
};

const create = (call: Call): WishList => {
  requireFields(call.body, ['name', 'type']);
  return wishList(call.shop.favourites.findOrCreate(requireMember(call).id), call);
};

const createFirst = (call: Call): WishList => {
  if (!call.headers.siteid) throw refusal('MissingHeaderError', 'The header siteId is missing');
  return create(call);
};

function requireList(call: Call): FavouriteList {
  const list = call.shop.favourites.find(requireMember(call).id);
  if (!list || idOf(list) !== call.params.list) throw refusal('UnknownIdentifierError', 'There is no such list');
  return list;
}

const add: Handler = (call) => {
  const list = requireList(call);
  requireFields(call.body, ['productId', 'quantity']);
  const code = String(call.body.productId);
  requireVariant(call, code);
  addFavourite(list, code);
  return { id: `wish-${code}`, productId: code };
};

const remove: Handler = (call) => {
  const list = requireList(call);
  const code = list.codes.find((one) => `wish-${one}` === call.params.wish);
  if (!code) throw refusal('UnknownIdentifierError', `The list has no entry ${call.params.wish}`);
  list.codes = list.codes.filter((one) => one !== code);
  return {};
};

export const wishListRoutes = {
  'GET /users/:user/product-data': read,
  'POST /users/:user/product-lists': create,
  'POST /users/:user/product-lists/:list/items': add,
  'DELETE /users/:user/product-lists/:list/items/:wish': remove,
};

/** This path names no site. The app sends the site in the header `siteId`. */
export const firstWishListRoutes = { 'POST /users/:user/product-lists': createFirst };
