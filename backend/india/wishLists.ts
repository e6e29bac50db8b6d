import type { WishList, WishLists } from '../../src/records/india.ts';
import { cartProduct } from '../cart/record.ts';
import { productRecord } from '../catalogue/records.ts';
import { addFavourite, type FavouriteList, requireVariant } from '../favourites/favourites.ts';
import { type Call, type Handler, refusal } from '../http/call.ts';
import { requireFields } from '../http/fields.ts';
import { requireMember } from '../members/session.ts';

const wishListId = ({ id }: FavouriteList): string => `list-${id}`;

/** India's app expects the oldest entry first. */
const wishListRecord = (list: FavouriteList, call: Call): WishList => ({
  id: wishListId(list),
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
const readWishList: Handler = (call): WishLists => {
  const list = call.shop.favourites.find(requireMember(call).id);
  return { limit: 1, data: list ? [wishListRecord(list, call)] : [], total: list ? 1 : 0 };
};

const createWishList = (call: Call): WishList => {
  requireFields(call.body, ['name', 'type']);
  return wishListRecord(call.shop.favourites.findOrCreate(requireMember(call).id), call);
};

const createFirstWishList = (call: Call): WishList => {
  if (!call.headers.siteid) throw refusal('MissingHeaderError', 'The header siteId is missing');
  return createWishList(call);
};

function requireWishList(call: Call): FavouriteList {
  const list = call.shop.favourites.find(requireMember(call).id);
  if (!list || wishListId(list) !== call.params.list) throw refusal('UnknownIdentifierError', 'There is no such list');
  return list;
}

const addToWishList: Handler = (call) => {
  const list = requireWishList(call);
  requireFields(call.body, ['productId', 'quantity']);
  const code = String(call.body.productId);
  requireVariant(call, code);
  addFavourite(list, code);
  return { id: `wish-${code}`, productId: code };
};

const removeFromWishList: Handler = (call) => {
  const list = requireWishList(call);
  const code = list.codes.find((candidate) => `wish-${candidate}` === call.params.wish);
  if (!code) throw refusal('UnknownIdentifierError', `The list has no entry ${call.params.wish}`);
  list.codes = list.codes.filter((other) => other !== code);
  return {};
};

export const wishListRoutes = {
  'GET /users/:user/product-data': readWishList,
  'POST /users/:user/product-lists': createWishList,
  'POST /users/:user/product-lists/:list/items': addToWishList,
  'DELETE /users/:user/product-lists/:list/items/:wish': removeFromWishList,
};

/** This path contains no site, so the app sends the site in the header `siteId`. */
export const firstWishListRoutes = { 'POST /users/:user/product-lists': createFirstWishList };
