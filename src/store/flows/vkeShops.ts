import { vkeDataSource } from '@/data';
import { flow } from '../flow';
import { countriesActionCreators, storesActionCreators } from '../slices/europe';

export const fetchCountriesChainActionCreator = flow({
  request: countriesActionCreators.fetchCountriesRegions,
  call: () => vkeDataSource.misc.fetchCountryRegions(),
  data: (languages) =>
    Object.fromEntries(
      languages.flatMap((entry) =>
        entry.CountryCode && entry.Lang ? [[entry.CountryCode + entry.Lang, entry] as const] : [],
      ),
    ),
});

export const fetchStoresChainActionCreator = flow({
  request: storesActionCreators.fetchStores,
  call: (around: { latitude: number; longitude: number; distance: number }) => vkeDataSource.stores.fetchStores(around),
  data: (stores) => ({ stores }),
});
