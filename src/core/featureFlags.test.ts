import { env, setEnvironment } from '@/env';
import { enterEnvironment } from '@/env/testing';
import { stage } from '@/platform/stage';
import type { Feature } from '@/records/baseStore';
import { getAppType } from './appType';
import { VellsClient } from './client';
import { favoritesEnabled, isPromoV2Enabled, mySizeEnabled, shipToAddress } from './featureFlags';
import { fillRuntime, runtime } from './runtime';

const state = runtime.getState();

function setFeatures(features: Feature[], overrides: Feature[] = []) {
  fillRuntime({
    getState: () => ({ ...state, baseStore: { data: { features } }, devTools: { featureFlagOverrides: overrides } }),
  });
}

const createFavoritesFeature = (enabled: boolean, versionSupported?: string): Feature => ({
  feature: 'Favorites',
  enabled,
  versionSupported,
});

beforeEach(() => {
  stage.reset();
  enterEnvironment('vka_local');
});

// In tests, the app has version 6.10.1.
test.each<[string, Feature[], Feature[], boolean]>([
  ['missing', [], [], false],
  ['on', [createFavoritesFeature(true)], [], true],
  ['off, whatever the version', [createFavoritesFeature(false, '1.0.0')], [], false],
  ['on from a later version', [createFavoritesFeature(true, '7.0.0')], [], false],
  ['on from a version with fewer digits', [createFavoritesFeature(true, '6.9.0')], [], true],
  ['on from an invalid version', [createFavoritesFeature(true, 'latest')], [], false],
  ['switched on by a developer', [createFavoritesFeature(false)], [createFavoritesFeature(true)], true],
  ['switched off by a developer', [createFavoritesFeature(true)], [createFavoritesFeature(false)], false],
  ['switched off from an earlier version', [], [createFavoritesFeature(false, '6.0.0')], false],
  ['switched off from a later version', [], [createFavoritesFeature(false, '7.0.0')], true],
])('whether the app offers a feature that is %s', (_, features, overrides, isEnabled) => {
  setFeatures(features, overrides);
  expect(favoritesEnabled()).toBe(isEnabled);
});

test('a store build ignores the overrides of developers', () => {
  setEnvironment({ app: { ...env.app, appEnv: 'store' } });
  setFeatures([createFavoritesFeature(false)], [createFavoritesFeature(true)]);
  expect(favoritesEnabled()).toBe(false);
});

test('shipping to an address is on by default, "my size" needs a signed-in member, and the new promotions need a minimum app version', async () => {
  setFeatures([{ feature: 'my_size_enabled', enabled: true }]);
  expect([shipToAddress(), mySizeEnabled()]).toEqual([true, false]);
  const client = VellsClient.getInstance();
  await client.setHybrisAuthInfo({ accessToken: 'T', guestMode: false });
  expect(mySizeEnabled()).toBe(true);
  client.removeHybrisAuthInfo();
  const promo = (versionSupported?: string) => [{ feature: 'CartPromoCarousel', enabled: true, versionSupported }];
  expect([promo('6.0.0'), promo(), promo('latest'), []].map(isPromoV2Enabled)).toEqual([true, false, false, false]);
});

const createCommerceFeature = (versionSupported?: string) => ({
  feature: 'app_commerce_versioned',
  enabled: true,
  versionSupported,
});
const loyaltyFeature = { feature: 'app_AlldayLoyalty', enabled: true };

test.each<[string, Feature[], string]>([
  ['vke_local', [], 'Loyalty'],
  ['vke_local', [createCommerceFeature('5.2.0')], 'Commerce'],
  ['vke_local', [createCommerceFeature('5.2.0'), loyaltyFeature], 'Both'],
  ['vke_local', [createCommerceFeature(), loyaltyFeature], 'Loyalty'],
  ['vke_local', [createCommerceFeature('7.0.0'), loyaltyFeature], 'Loyalty'],
  ['vka_local', [loyaltyFeature], 'Commerce'],
])('in %s with %j the app type is %s', (edition, features, type) => {
  enterEnvironment(edition);
  expect(getAppType({ features })).toBe(type);
});
