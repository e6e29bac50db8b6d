import { env, setEnvironment } from '@/env';
import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import { stage } from '@/platform/stage';
import { BaseStore } from '../baseStore';
import { NavigationService } from '../navigation';
import { fillRuntime, runtime } from '../runtime';
import { User } from '../user';
import { getPublicRequestHeaders, getUserRequestHeaders, VellsClient } from '.';

const client = VellsClient.getInstance();
const state = runtime.getState();

const setEditionAndCountry = (edition: string, country: string) => {
  enterEnvironment(edition);
  const baseStore = {
    country: { isocode: country, isocode3: '', name: '' },
    languages: ['en', 'fr', 'de'].map((isocode) => ({ isocode, name: '' })),
  };
  BaseStore.setBaseStore(baseStore);
  fillRuntime({ getState: () => ({ ...state, baseStore: { data: baseStore } }) });
};

beforeEach(() => {
  stage.reset();
  tr.setLocale('en');
  setEditionAndCountry('vka_local', 'US');
  client.removeHybrisAuthInfo();
  User.logout();
});

const gateway = 'http://localhost:4010';

test.each([
  ['getVellUrl', 'vka_local', 'CA', `${gateway}/vma/commerce/v1/vellCASite`],
  ['getVellUrl', 'merak_local', 'IN', `${gateway}/omni-ecom-cnsmr-exp-api/v1/VellIN`],
  ['getVellCartUrl', 'merak_local', 'IN', `${gateway}/omni-ecom-cart-exp-api/v1/VellIN`],
  ['getAmaUrl', 'merak_local', 'IN', `${gateway}/omni-ecom-mobile-exp-api/v1/VellIN`],
  ['getPurchaseHistoryUrl', 'vka_local', 'US', `${gateway}/vma/commerce/v1/VELLSUSA`],
  ['getConsumerBaseUrl', 'vke_local', 'DE', `${gateway}/mule/vma/consumer/v1/vellDESite/users/anonymous`],
  [
    'getAbandonmentUrl',
    'vke_local',
    'DE',
    `${gateway}/mule/vma/consumer/v1/vellDESite/users/current/notification?lang=en`,
  ],
  ['getBrazeProfileUrl', 'vke_local', 'DE', `${gateway}/mule/vma/consumer/v1/vellDESite/`],
  ['getBrazeProfileUrl', 'merak_local', 'IN', 'http://cms.localhost:4010/mule/vma/consumer/v1/vellINSite/'],
  ['getOnboardingBaseUrl', 'vke_local', 'DE', `${gateway}/mule/nextgen/vke-loyalty/v1/loyalty-vke/quiz/user`],
  [
    'getHompageRecommendationUrl',
    'vka_local',
    'CA',
    'http://recommendations.localhost:4010/mule/nextgen/recommendations/v1/genericRecos',
  ],
  [
    'getHompageRecommendationUrl',
    'vka_local',
    'US',
    'http://recommendations.localhost:4010/api/recommendations/homerecommendations',
  ],
  [
    'getHompageRecommendationUrl',
    'vke_local',
    'FR',
    'http://recommendations.localhost:4010/api/personalized/v1/recommendations',
  ],
  ['getResetPasswordUrl', 'vka_local', 'US', 'http://shop.localhost:4010/US/en_US/login'],
  [
    'getReturnPolicyUrl',
    'vka_local',
    'CA',
    'http://help.localhost:4010/hc/en-ca/articles/100000000005-Vell-s-Return-Policy-Overview',
  ],
  ['getApplePayMerchantId', 'vka_local', 'CA', 'merchant.local.vell.ca'],
  ['getApplePayMerchantId', 'vka_local', 'US', 'merchant.local.vell.us'],
  ['getApplePayMerchantId', 'merak_local', 'IN', 'merchant.local.vell.eu'],
] as const)('%s in the edition %s and the country %s returns "%s"', (getter, edition, country, url) => {
  setEditionAndCountry(edition, country);
  expect(client[getter]()).toBe(url);
});

test('the API configuration changes with the edition', () => {
  const contents = () => [client.apiConfig.cmsBaseUrl, client.apiConfig.authTokenUrl];
  expect(contents()).toEqual([`${gateway}/mule`, `${gateway}/vma/commerce/v1/authorizationserver/oauth/token`]);
  setEditionAndCountry('merak_local', 'IN');
  const authTokenUrl = `${gateway}/omni-ecom-cnsmr-exp-api/v1/authorizationserver/oauth/token`;
  expect(contents()).toEqual(['http://cms.localhost:4010/mule', authTokenUrl]);
});

const commonHeaders = ['app_version', 'client', 'region', 'x-zoz-uniqueid'];
const commerceClientHeaders = ['client_id', 'client_secret'];

test.each([
  ['public', 'vka_local', getPublicRequestHeaders, []],
  ['public', 'merak_local', getPublicRequestHeaders, ['baseSiteId', ...commerceClientHeaders]],
  ['user', 'vke_local', getUserRequestHeaders, ['token_type', 'user_token']],
  ['user', 'merak_local', getUserRequestHeaders, [...commerceClientHeaders, 'user_token']],
] as const)('a %s request in %s has the required headers', async (_, edition, headers, extraHeaders) => {
  setEditionAndCountry(edition, 'US');
  await client.setHybrisAuthInfo({ accessToken: 'T', guestMode: false });
  const sentHeaders = await headers(client);
  expect(Object.keys(sentHeaders).sort()).toEqual([...commonHeaders, ...extraHeaders].sort());
  if ('user_token' in sentHeaders) expect(sentHeaders.user_token).toBe('T');
});

test('each request gets a new id, which contains the name of the current screen', async () => {
  NavigationService.setCurrentScreenName('CartScreen');
  const ids = await Promise.all([client.publicRequestHeaders(), client.publicRequestHeaders()]);
  const [first, second] = ids.map((headers) => headers['x-zoz-uniqueid']);
  expect(first).toMatch(new RegExp(`^VMA_CartScreen_${client.uuid}_[0-9a-f-]{36}$`));
  expect(second).not.toBe(first);
});

test('sends the header "target" only if the settings contain a value for it', async () => {
  setEnvironment({ app: { ...env.app, vells: { ...env.app.vells, target: 'blue' } } });
  expect(await client.publicRequestHeaders()).toMatchObject({ target: 'blue' });
  expect(client.metaDataRequestHeaders()).not.toHaveProperty('target');
});

test('without a token, creating the headers fails with a token error', async () => {
  await expect(client.userRequestHeaders()).rejects.toMatchObject({
    errorType: 'InvalidHybrisTokenLocal',
    devNote: 'missing hybrisAuthInfo',
  });
  expect([client.isGuestUser(), client.getUserRequestPath()]).toEqual([true, 'anonymous']);
  await client.setHybrisAuthInfo({ accessToken: 'T', guestMode: false });
  expect([client.isGuestUser(), client.getUserRequestPath()]).toEqual([false, 'current']);
});

test('decrypts the user name and password for the mailing service', () => {
  const form = new URLSearchParams(client.getResponsysCredentials());
  expect(form.get('auth_type')).toBe('password');
  expect([form.get('user_name'), form.get('password')]).toEqual([
    expect.stringMatching(/^[\w-]+$/),
    expect.any(String),
  ]);
});

test.each([
  ['DE', 'EN', false, 'en'],
  ['DE', 'DE', false, 'de_DE'],
  ['CA', 'FR', true, 'fr-ca'],
  ['CZ', 'CS', false, 'en'],
  ['CZ', 'CS', true, 'cs-cz'],
  ['US', 'EN', false, 'en_US'],
])(
  'the language code for the country %s and the language %s (with a dash: %s) is "%s"',
  (country, language, dash, code) => {
    expect(client.formatLanguageCode(country, language, dash)).toBe(code);
  },
);

test('uses the country of the shop, else of the phone, else of the member, if the edition sells there', () => {
  const country = (shop: string, phone: string, home: string) => {
    BaseStore.setBaseStore(shop ? { country: { isocode: shop, isocode3: '', name: '' } } : undefined);
    stage.emit('device', 'change', { country: phone });
    User.setUser({ country: { isocode: home } });
    return client.getAppCountry();
  };
  expect([country('CA', 'US', 'US'), country('', 'FR', 'US'), country('', '', 'CA'), country('', 'JP', 'CA')]).toEqual([
    'CA',
    'FR',
    'CA',
    'US',
  ]);
});
