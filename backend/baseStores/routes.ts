import type { BaseStore } from '../../src/records/baseStore.ts';
import { countryOf } from '../countries.ts';
import { type Call, refusal } from '../http/call.ts';
import type { Routes } from '../http/router.ts';
import { requireAppHeaders, requireToken } from '../members/session.ts';
import { baseStore } from './baseStores.ts';

const createBaseStoreRoutes = (check: (call: Call) => void): Routes => ({
  'GET /basestores/:store': (call): BaseStore => {
    check(call);
    const { site, store = '' } = call.params;
    const country = countryOf(site);
    if (store.toLowerCase() !== `vell${country}basestore`.toLowerCase()) {
      throw refusal('UnknownIdentifierError', `Base store ${store} not found`, 404);
    }
    return baseStore(country);
  },
});

export const baseStoreRoutes = createBaseStoreRoutes(requireAppHeaders);
/**
 * In India, the app must send an access token to read its base store. In the other editions, its usual headers are
 * enough.
 */
export const indianBaseStoreRoutes = createBaseStoreRoutes(requireToken);
