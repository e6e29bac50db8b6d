import { enterEnvironment } from '@/env/testing';
import { tr, trKeys } from '@/i18n';
import type { GeofenceEvents } from '@/platform/geofencing';
import { stage } from '@/platform/stage';
import type { FavouriteEntry } from '@/records/favourites';
import { NavigationService } from '../navigation';
import { fillRuntime, runtime } from '../runtime';
import { removeRadarData, setRadarData } from '../storeMode';
import { User } from '../user';
import { analyticsTexts, getGlobalProperties, identifyOnUserFetch, sanitize, trackGenericError } from '.';
import { trackLogout, trackProfileOpenSubScreen } from './account';
import { trackFavoritesItemMoved, trackFavoritesScreen, trackPLPAddToBag, trackPLPFavoritesAdded } from './favorites';
import { initializeStoryboard, webviewStoryboardScript } from './replay';
import { trackScan } from './scan';

const getSentEvents = () => stage.calls('analytics').map(({ op, args }) => [op, ...args]);

beforeEach(() => {
  stage.reset();
  enterEnvironment('vka_local');
  User.logout();
});

test('removes empty values, also from nested records', () => {
  const day = new Date(0);
  const cleaned = { b: 0, c: false, e: {}, list: [''], day };
  expect(sanitize({ a: '', b: 0, c: false, d: undefined, e: { f: '' }, list: [''], day, n: null })).toEqual(cleaned);
});

test('texts for analytics stay English when the language changes', () => {
  tr.setLocale('fr');
  expect([analyticsTexts, tr].map((texts) => texts.string(trKeys.Common.CLOSE))).toEqual(['Close', 'Fermer']);
  tr.setLocale('en');
});

test('events contain a hash of the member’s login id, and the same fixed id for all guests', async () => {
  NavigationService.setCurrentScreenName('CartScreen');
  expect(getGlobalProperties()).toMatchObject({
    screen_name: 'CartScreen',
    time: expect.stringMatching(/^\d{1,2}\/\d{1,2}\/\d{4}, \d{1,2}:\d\d:\d\d [AP]M$/),
    customer_user_id: 'anonymous',
    customer_vell_id: '00000000-0000-4000-8000-000000000001',
    customer_auth_status: 'guest',
  });
  await identifyOnUserFetch({});
  expect(getSentEvents()).toEqual([]);
  const member = { uid: 'ann@vell.example', customerId: 'c-1', loyaltyCustomer: true };
  User.setUser(member);
  const digest = '7c04698d2eaa99b1c6a247f5dd0d79ac';
  expect(getGlobalProperties()).toMatchObject({ customer_user_id: digest, customer_vell_id: 'c-1' });
  await identifyOnUserFetch(member);
  expect(getSentEvents()).toEqual([['identify', digest, { customer_auth_status: 'authenticated' }]]);
});

test.each(['identify', 'track', 'flush'])(
  'a log-out finishes and resets the analytics client, even if the service never answers "%s"',
  async (op) => {
    jest.useFakeTimers();
    stage.scriptAnswer('analytics', op, () => new Promise(() => {}));
    const logout = trackLogout('ann@vell.example', {}, {});
    await jest.advanceTimersByTimeAsync(5000);
    await logout;
    expect(getSentEvents()).toContainEqual(['reset']);
    jest.useRealTimers();
  },
);

test('an error event contains the URL without personal data', async () => {
  User.setUser({ uid: 'ann@vell.example' });
  const url = 'http://localhost:4010/mule/member/ann@vell.example?idType=x';
  await trackGenericError({ errorMessage: 'Sorry', api: url, statusCode: 404 });
  await trackGenericError({ errorMessage: 'Sorry' });
  expect(getSentEvents()).toEqual([
    [
      'track',
      'Error Message',
      { error_message: 'Sorry', api: 'http://<domain>/mule/member/<uid>', status: 404, event: 'Error Message' },
    ],
    ['track', 'Error Message', { error_message: 'Sorry', event: 'Error Message' }],
  ]);
});

test('the event of the favourites screen contains how many products are in stock', async () => {
  const entries = ['inStock', 'lowStock', 'outOfStock'].map(
    (stockLevelStatus) => ({ product: { stock: { stockLevelStatus } } }) as FavouriteEntry,
  );
  const state = runtime.getState();
  await trackFavoritesScreen();
  fillRuntime({ getState: () => ({ ...state, favorites: { data: { entries } } }) });
  await trackFavoritesScreen();
  enterEnvironment('merak_local');
  fillRuntime({ getState: () => ({ ...state, favorites: { data: { data: [{ entries: [{}, {}] }] } } }) });
  await trackFavoritesScreen();
  expect(getSentEvents()).toEqual([
    ['screen', 'Favorites', { total_items: 0, in_stock: 0, out_of_stock: 0 }],
    ['screen', 'Favorites', { total_items: 3, in_stock: 2, out_of_stock: 1 }],
    ['screen', 'Favorites', { total_items: 2, in_stock: 0, out_of_stock: 2 }],
  ]);
});

test('sends events when a favourite is added, and when it is put into the bag', async () => {
  const product = { code: 'P1', name: 'Shirt', price: { regularPrice: 19.5 } };
  await trackPLPFavoritesAdded();
  await trackPLPFavoritesAdded({ categoryName: 'Men', product });
  await trackPLPAddToBag(product, 123);
  enterEnvironment('merak_local');
  await trackFavoritesItemMoved({ code: 'P1' }, 'Product Added to Wishlist', 'PDP');
  expect(getSentEvents()).toEqual([
    [
      'track',
      'Product Added to Wishlist',
      { category: 'Men', name: 'Shirt', price: '19.50', product_id: 'P1', action_detail: 'PLP' },
    ],
    [
      'track',
      'Wishlist Product Added to Cart',
      { name: 'Shirt', price: '19.50', product_id: '123', action_detail: 'Add to Bag - PC9' },
    ],
    ['track', 'Product Added to Wishlist', { action_detail: 'PDP', price: 0 }],
  ]);
});

test('scan events are only sent in a store, and contain the store’s name', async () => {
  await removeRadarData();
  await trackScan({ eventName: 'Scan Again' });
  expect(getSentEvents()).toEqual([]);
  const geofence = { externalId: '7', description: 'Market Street' };
  await setRadarData({ events: [{ type: 'user.entered_geofence', geofence }] } as GeofenceEvents);
  await trackScan({ eventName: 'Scan Again', actionDetail: 'X' });
  const properties = { store_name: 'Market Street', store_number: '7', action_detail: 'X', brand: 'Vell' };
  expect(getSentEvents()).toEqual([['track', 'Scan Again', expect.objectContaining(properties)]]);
});

test('a failed event only causes a warning', async () => {
  stage.scriptAnswer('analytics', 'screen', new Error('full'));
  const warned = jest.spyOn(console, 'warn').mockImplementation();
  await trackFavoritesScreen();
  trackProfileOpenSubScreen('SettingsScreen');
  await new Promise(setImmediate);
  expect(warned).toHaveBeenCalledTimes(1);
  warned.mockRestore();
});

test('web pages are recorded only after the session replay has started', () => {
  expect(webviewStoryboardScript()).toBe('');
  initializeStoryboard();
  const script = { setAttribute: jest.fn() } as Record<string, unknown>;
  const heads: object[] = [{ appendChild: jest.fn() }];
  const run = new Function('document', webviewStoryboardScript());
  run({ getElementsByTagName: () => heads, createElement: () => script });
  expect(script).toMatchObject({ id: '_cls_detector', src: 'http://replay.localhost:4010/detector.js' });
  expect(() => run({ getElementsByTagName: () => [] })).not.toThrow();
});
