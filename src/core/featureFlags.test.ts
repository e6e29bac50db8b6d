import { env, setEnvironment } from '@/env';
import { enterEnvironment } from '@/env/testing';
import { stage } from '@/platform/stage';
import type { Feature } from '@/records/baseStore';
import { getAppType } from './appType';
import { VellsClient } from './client';
import { favoritesEnabled, isPromoV2Enabled, mySizeEnabled, shipToAddress } from './featureFlags';
import { fillRuntime, runtime } from './runtime';

const state = runtime.getState();

function given(features: Feature[], overrides: Feature[] = []) {
  fillRuntime({
    getState: () => ({ ...state, baseStore: { data: { features } }, devTools: { featureFlagOverrides: overrides } }),
  });
}

const favorites = (enabled: boolean, versionSupported?: string): Feature => ({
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
  ['on', [favorites(true)], [], true],
  ['off, whatever the version', [favorites(false, '1.0.0')], [], false],
  ['on from a later version', [favorites(true, '7.0.0')], [], false],
  ['on from a version with fewer digits', [favorites(true, '6.9.0')], [], true],
  ['on from an invalid version', [favorites(true, 'latest')], [], false],
  ['switched on by a developer', [favorites(false)], [favorites(true)], true],
  ['switched off by a developer', [favorites(true)], [favorites(false)], false],
  ['switched off from an earlier version', [], [favorites(false, '6.0.0')], false],
  ['switched off from a later version', [], [favorites(false, '7.0.0')], true],
])('a feature that is %s', (_, features, overrides, isEnabled) => {
  given(features, overrides);
  expect(favoritesEnabled()).toBe(isEnabled);
});

test('a store build ignores the overrides of developers', () => {
  setEnvironment({ app: { ...env.app, appEnv: 'store' } });
  given([favorites(false)], [favorites(true)]);
  expect(favoritesEnabled()).toBe(false);
});

test('shipping to an address is on by default, "my size" needs a signed-in member, and new promotions need a version', async () => {
  given([{ feature: 'my_size_enabled', enabled: true }]);
  expect([shipToAddress(), mySizeEnabled()]).toEqual([true, false]);
  const client = VellsClient.getInstance();
  await client.setHybrisAuthInfo({ accessToken: 'T', guestMode: false });
  expect(mySizeEnabled()).toBe(true);
  client.removeHybrisAuthInfo();
  const promo = (versionSupported?: string) => [{ feature: 'CartPromoCarousel', enabled: true, versionSupported }];
  expect([promo('6.0.0'), promo(), promo('latest'), []].map(isPromoV2Enabled)).toEqual([true, false, false, false]);
});

const commerce = (versionSupported?: string) => ({
  feature: 'app_commerce_versioned',
  enabled: true,
  versionSupported,
});
const programme = { feature: 'app_AlldayLoyalty', enabled: true };

test.each<[string, Feature[], string]>([
  ['vke_local', [], 'Loyalty'],
  ['vke_local', [commerce('5.2.0')], 'Commerce'],
  ['vke_local', [commerce('5.2.0'), programme], 'Both'],
  ['vke_local', [commerce(), programme], 'Loyalty'],
  ['vke_local', [commerce('7.0.0'), programme], 'Loyalty'],
  ['vka_local', [programme], 'Commerce'],
])('in %s with %j the app type is %s', (edition, features, type) => {
  enterEnvironment(edition);
  expect(getAppType({ features })).toBe(type);
});
