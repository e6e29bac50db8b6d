import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import type { Cart } from '@/records/cart';
import { operation, path } from '../operation';
import { type CartQuery, cartQuery } from '../readCart';

const merakHeaders = (client: VellsClient) => client.userAmaRequestHeaders();

const carts = async (client: VellsClient) =>
  client.getAmaUrl() + path`/users/${(await credentialStore.getCustomerId()) ?? ''}/carts`;

const createMerakCart = operation<[], Cart>({
  method: 'post',
  url: carts,
  headers: merakHeaders,
  hasKeys: ['guid'],
  reloginOnUnauthorized: false,
});

/** India's back end finds the cart by who asks. Where there is none, the answer is a record with a type. */
export const readMerakCart = operation<[query: CartQuery], Partial<Cart> & { _type?: string }, Cart>({
  method: 'get',
  url: async (client) => `${await carts(client)}/current`,
  query: cartQuery,
  headers: async (client) => ({
    ...(await merakHeaders(client)),
    skipPromotionEnrichment: 'false',
    skipProductEnrichment: 'false',
  }),
  reloginOnUnauthorized: false,
  hasErrors: ({ guid, _type }) => (guid || _type ? [] : ['no cart']),
  read: (reply, client) => (reply._type === undefined ? (reply as Cart) : createMerakCart(client)()),
});
