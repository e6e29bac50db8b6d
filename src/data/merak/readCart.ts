import type { VellsClient } from '@/core/client';
import type { Cart } from '@/records/cart';
import { operation, path } from '../operation';
import { type CartQuery, cartQuery } from '../readCart';
import { amaHeaders, getShopperId } from './customer';

const getCartsUrl = async (client: VellsClient) =>
  client.getAmaUrl() + path`/users/${await getShopperId(client)}/carts`;

const createMerakCart = operation<[], Cart>({
  method: 'post',
  url: getCartsUrl,
  headers: amaHeaders,
  hasKeys: ['guid'],
  reloginOnUnauthorized: false,
});

/**
 * India's back end finds the cart by token. If the shopper has no cart, the reply has a `_type`, and this operation
 * creates a cart.
 */
export const readMerakCart = operation<[query: CartQuery], Partial<Cart> & { _type?: string }, Cart>({
  method: 'get',
  url: async (client) => `${await getCartsUrl(client)}/current`,
  query: cartQuery,
  headers: async (client) => ({
    ...(await amaHeaders(client)),
    skipPromotionEnrichment: 'false',
    skipProductEnrichment: 'false',
  }),
  reloginOnUnauthorized: false,
  hasErrors: ({ guid, _type }) => (guid || _type ? [] : ['no cart']),
  read: (reply, client) => (reply._type === undefined ? (reply as Cart) : createMerakCart(client)()),
});
