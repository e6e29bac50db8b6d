import type { ContentCards } from '@/platform/marketing';
import type { VenmoEvent } from '@/platform/payments';

type Services = ReturnType<typeof loadServices>;

/** Loads all services as in a build with or without the stage. */
function loadServices(hasStage: boolean) {
  jest.resetModules();
  Object.assign(globalThis, { __DEV__: hasStage });
  const services = {
    ...(require('@/platform/analytics') as typeof import('@/platform/analytics')),
    ...(require('@/platform/marketing') as typeof import('@/platform/marketing')),
    ...(require('@/platform/permissions') as typeof import('@/platform/permissions')),
    ...(require('@/platform/notifications') as typeof import('@/platform/notifications')),
    ...(require('@/platform/geofencing') as typeof import('@/platform/geofencing')),
    ...(require('@/platform/payments') as typeof import('@/platform/payments')),
    ...(require('@/platform/places') as typeof import('@/platform/places')),
    ...(require('@/platform/updates') as typeof import('@/platform/updates')),
    ...(require('@/platform/stage') as typeof import('@/platform/stage')),
  };
  Object.assign(globalThis, { __DEV__: true });
  return services;
}

const sheetDetails = { id: '1', displayItems: [], total: { label: 'Vell’s', amount: { currency: 'USD', value: 40 } } };
const amount = { currencyCode: 'EUR', value: 200, countryCode: 'DE' };
const nowhere = { latitude: 0, longitude: 0 };
const settings = { writeKey: '', trackAppLifecycleEvents: true, trackDeepLinks: true, debug: false };
const errorWith = (message: string) => new Error(message);
const anyText = expect.stringMatching(/./);

// The result of each call if no answer is scripted: first in a build with the stage, then in a build without it.
test.each<[string, (services: Services) => unknown, withStage: unknown, without: unknown]>([
  [
    'a payment sheet',
    ({ PaymentRequest }) => new PaymentRequest([{ supportedMethods: 'apple-pay', data: {} }], sheetDetails).show(),
    errorWith('AbortError'),
    errorWith('NotSupportedError'),
  ],
  ['payment with the wallet', ({ wallet }) => wallet.canMakePayments?.(), true, undefined],
  ['a card in the wallet', ({ ApplePay }) => new ApplePay('merchant').hasActiveCard(), true, false],
  ['setting up the wallet', ({ ApplePay }) => new ApplePay('merchant').setupApplePay(), false, false],
  [
    'card data',
    ({ cards }) => cards.encrypt('key', { securityCode: '737' }),
    { encryptedSecurityCode: expect.not.stringContaining('737') },
    errorWith('This build has no card payments.'),
  ],
  [
    'a card form',
    ({ cards }) => cards.handleComponent('key', 'test', { type: 'scheme' }, amount),
    errorWith('Transaction Cancelled'),
    errorWith('This build has no card payments.'),
  ],
  [
    'a question from the bank',
    ({ cards }) => cards.handleAction('key', 'test', { type: 'redirect' }),
    errorWith('Transaction Cancelled'),
    errorWith('This build has no card payments.'),
  ],
  [
    'device data for Venmo',
    ({ venmo }) => new Promise((resolve) => venmo.getDeviceData(resolve)),
    { id: 'staged-device' },
    undefined,
  ],
  ['Afterpay', ({ afterpay }) => Boolean(afterpay), true, false],
  ['the camera permission', ({ permissions }) => permissions.request('camera'), 'granted', 'unavailable'],
  ['the location permission', ({ geofencing }) => geofencing.requestPermission(), 'GRANTED_FOREGROUND', 'DENIED'],
  [
    'the position without permission',
    ({ position }) => position.get(),
    errorWith('Location is not allowed'),
    errorWith('Location is not allowed'),
  ],
  ['the location without permission', ({ geofencing }) => geofencing.location(), {}, {}],
  [
    'a search for stores nearby',
    ({ geofencing }) =>
      geofencing.search({
        near: { latitude: 37.7845, longitude: -122.4074 },
        radius: 10,
        limit: 1,
        tags: ['us-store'],
      }),
    [expect.objectContaining({ externalId: '1101' })],
    [],
  ],
  ['a single check of the geofences', ({ geofencing }) => geofencing.trackOnce(nowhere), undefined, undefined],
  [
    'addresses',
    ({ geofencing }) =>
      geofencing.autocomplete({ query: '12 market st', near: nowhere, country: 'US', layers: ['address'] }),
    { addresses: [expect.objectContaining({ addressLabel: '12 Market Street', city: 'San Francisco' })] },
    { addresses: [] },
  ],
  [
    'towns',
    ({ places }) => places.getAutocompletePredictions('aus', { type: 'regions', country: 'US' }),
    [expect.objectContaining({ primaryText: 'Austin' })],
    [],
  ],
  [
    'a place',
    ({ places }) => places.lookUpPlaceByID('US-78758'),
    expect.objectContaining({ location: { latitude: 30.4019, longitude: -97.7253 } }),
    errorWith('There is no place US-78758'),
  ],
  [
    'personalised content without an offer',
    ({ target }) =>
      new Promise((resolve) =>
        target.retrieve([target.request('Here', {}, 'default', (...answer) => resolve(answer))], target.params({})),
      ),
    [null, 'default'],
    [null, 'default'],
  ],
  ['prefetched content', ({ target }) => target.prefetch([target.prefetchRequest('Here', {})], {}), true, false],
  [
    'new marketing cards',
    ({ marketing }) =>
      new Promise<ContentCards>((resolve) => {
        marketing.on('contentCardsUpdated', resolve);
        marketing.refresh();
      }),
    { cards: [] },
    { cards: [] },
  ],
  [
    'a marketing attribute',
    ({ marketing }) =>
      new Promise((resolve, reject) =>
        marketing.setCustomAttribute('drop', true, (error, result) => (error ? reject(error) : resolve(result))),
      ),
    true,
    errorWith('This build has no marketing service.'),
  ],
  [
    'the marketing id',
    ({ marketing }) => new Promise((resolve) => marketing.installId((_, id) => resolve(id))),
    anyText,
    '',
  ],
  [
    'a survey',
    ({ survey }) => new Promise((resolve) => survey.init('a', 'b', 'c', () => survey.evaluate(resolve))),
    { passed: false, surveyUrl: '' },
    { passed: false, surveyUrl: '' },
  ],
  ['an event', ({ analytics }) => analytics.create(settings).track('Opened'), undefined, undefined],
  ['the crash session', ({ crash }) => crash.sessionId(), anyText, ''],
  ['a replay session before its start', ({ replay }) => replay.sessionId(), '', ''],
  ['a notification', ({ notifications }) => notifications.post({ title: 'Hello', message: 'World' }), anyText, anyText],
  ['the badge', ({ badge }) => badge.get(), 0, 0],
  ['updates over the air', ({ updates }) => updates, undefined, undefined],
])('%s: without a scripted answer, the caller gets the default result', async (_, call, withStage, without) => {
  const outcome = async (hasStage: boolean) => {
    const services = loadServices(hasStage);
    try {
      return { outcome: await call(services), calls: services.stage.calls().length > 0 };
    } catch (error) {
      return { outcome: errorWith((error as Error).message), calls: services.stage.calls().length > 0 };
    }
  };
  expect((await outcome(true)).outcome).toEqual(withStage);
  expect(await outcome(false)).toEqual({ outcome: without, calls: false });
});

// A service that fails must still call the callbacks that wait for it.
test.each<[string, kind: string, op: string, (services: Services) => unknown, unknown]>([
  [
    'personalised content',
    'target',
    'retrieve',
    ({ target }) =>
      new Promise((resolve) =>
        target.retrieve([target.request('Here', {}, 'default', (...answer) => resolve(answer))], {}),
      ),
    [errorWith('Down'), 'default'],
  ],
  [
    'marketing cards',
    'marketing',
    'refresh',
    ({ marketing }) =>
      new Promise<ContentCards>((resolve) => {
        marketing.on('contentCardsUpdated', resolve);
        marketing.refresh();
      }),
    { cards: [] },
  ],
  [
    'a survey',
    'survey',
    'init',
    ({ survey, stage }) => {
      stage.scriptAnswer('survey', 'evaluate', { passed: true, surveyUrl: 'https://survey.example' });
      return new Promise((resolve) => survey.init('a', 'b', 'c', () => survey.evaluate(resolve)));
    },
    { passed: false, surveyUrl: '' },
  ],
  [
    'Venmo',
    'venmo',
    'launchVenmo',
    ({ venmo }) =>
      new Promise<VenmoEvent>((resolve) => {
        venmo.on('venmo_react_event', resolve);
        venmo.launchVenmo();
      }),
    { type: 6, data: { message: 'Down' } },
  ],
  [
    'device data for Venmo',
    'venmo',
    'getDeviceData',
    ({ venmo }) => new Promise((resolve) => venmo.getDeviceData(resolve)),
    undefined,
  ],
])('%s: the caller gets a result even if the service fails', async (_, kind, op, call, expected) => {
  const services = loadServices(true);
  services.stage.scriptAnswer(kind, op, errorWith('Down'));
  expect(await call(services)).toEqual(expected);
});
