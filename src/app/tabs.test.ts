import { BaseStore } from '@/core/baseStore';
import { fillRuntime, runtime } from '@/core/runtime';
import { enterEnvironment } from '@/env/testing';
import type { Feature } from '@/records/baseStore';
import { generateTabs, getTabKey } from './tabs';

const initialState = runtime.getState();

function setShopFeatures(edition: string, features: string[]) {
  enterEnvironment(edition);
  const data = {
    features: features.map((feature): Feature => ({ feature, enabled: true, versionSupported: '1.0.0' })),
  };
  BaseStore.setBaseStore(data);
  fillRuntime({ getState: () => ({ ...initialState, baseStore: { data } }) });
}

test.each([
  ['vka_local', ['Favorites', 'app_bag_bottomnav'], 'DISCOVER COMMERCE FAVORITES BAG PROFILE'],
  ['vka_local', ['app_bag_bottomnav'], 'DISCOVER COMMERCE BAG PROFILE'],
  ['vka_local', [], 'DISCOVER COMMERCE PROFILE'],
  // India always has a favourites tab and a bag tab, no matter which features its shop has.
  ['merak_local', [], 'DISCOVER COMMERCE FAVORITES BAG PROFILE'],
  // Europe has a shop tab only where the country's shop sells online.
  ['vke_local', ['Favorites'], 'DISCOVER FAVORITES PROFILE'],
  ['vke_local', ['Favorites', 'app_commerce_versioned'], 'DISCOVER COMMERCE FAVORITES PROFILE'],
])('%s with the features %j has the right tabs', (edition, features, tabs) => {
  setShopFeatures(edition, features);
  expect(generateTabs().map(({ key }) => key)).toEqual(tabs.split(' '));
});

test('an unknown tab position counts as the first tab', () => {
  expect(getTabKey(7)).toBe('DISCOVER');
});
