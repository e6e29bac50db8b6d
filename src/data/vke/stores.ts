import type { EuropeanStore, LoyaltyStores } from '@/records/store';
import { combineFactories, operation, userHeaders } from '../operation';

/** Codes of facts about the services of a store, such as a tailor. */
const storeServiceCodes = ['ActiveAllday', 'TailorShop', 'factoreoutlets', 'FIS', 'VellsStore', 'PrintBar'];

/** A store's facts come as a list. Those in `storeServiceCodes` stay a list, and all others become fields. */
function withStoreInformation({
  StoreInformations: facts = [],
  ...store
}: LoyaltyStores['Stores'][number]): EuropeanStore {
  const Carries = facts.filter(({ StoreInformationTypeCode: code }) => storeServiceCodes.includes(code));
  const fields = facts
    .filter((fact) => !Carries.includes(fact))
    .map(({ StoreInformationTypeCode: code, Value }) => [code, Value]);
  const { StoreLabel = '', City = '', CountryRegion = '' } = store;
  return {
    ...store,
    StoreLabel,
    City,
    CountryRegion,
    ...Object.fromEntries(fields),
    ...(Carries.length && { Carries }),
  };
}

/** `distance` is in kilometres. */
type SearchArea = { latitude: number; longitude: number; distance: number };

const fetchStoresApiFactory = operation<[around: SearchArea], Partial<LoyaltyStores>, EuropeanStore[]>({
  method: 'get',
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/api/stores`,
  query: (_client, around) => around,
  headers: userHeaders,
  allowedStatuses: [200],
  read: (reply) => (reply.Stores ?? []).map(withStoreInformation),
});

export const storesDataSourceFactory = combineFactories({ fetchStores: fetchStoresApiFactory });
