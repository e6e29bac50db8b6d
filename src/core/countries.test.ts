import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import {
  countryArray,
  countryIsoToZone,
  countrySupported,
  countryZoneToIso,
  getCountryArray,
  languageFromIso,
} from './countries';
import { changeLanguage, formatLocale, getLocaleLanguage, languageSupported, setIntroLanguage } from './language';
import { formatCurrencyValue } from './money';
import { fillRuntime, runtime } from './runtime';

const state = runtime.getState();

beforeEach(() => {
  stage.reset();
  enterEnvironment('vka_local');
  fillRuntime({ getState: () => state });
});

test.each([
  ['vka_local', 'us', 'US'],
  ['vka_local', 'GB', 'GB'],
  ['vka_local', 'IN', 'US'],
  ['vke_local', undefined, 'GB'],
  ['merak_local', 'US', 'IN'],
])('in %s, a shopper from "%s" gets the shop of "%s"', (edition, country, supported) => {
  enterEnvironment(edition);
  expect(countrySupported(country)).toBe(supported);
});

test('zones and countries are only found by their exact codes', () => {
  expect([countryZoneToIso('DEU'), countryZoneToIso(''), countryIsoToZone('CH'), countryIsoToZone('ch')]).toEqual([
    'DE',
    undefined,
    'CHE',
    undefined,
  ]);
});

test('the default country of a language depends on the edition', () => {
  const proposed = () => ['EN', 'FR'].map((code) => languageFromIso(code)?.defaultCountry);
  expect(proposed()).toEqual(['US', 'CA']);
  enterEnvironment('vke_local');
  expect(proposed()).toEqual(['GB', 'FR']);
});

test('lists countries with their names and languages', () => {
  tr.setLocale('en');
  const [austria] = getCountryArray('en');
  expect(austria).toMatchObject({ isoCode: 'AT', name: countryArray[0]?.name });
  expect(austria?.languages.map(({ isoCode }) => isoCode)).toEqual(['EN', 'DE']);
});

const createBaseStore = (country: string, ...languages: string[]) => ({
  country: { isocode: country, isocode3: '', name: '' },
  languages: languages.map((isocode) => ({ isocode, name: '' })),
});

test.each([
  ['CS', createBaseStore('CZ', 'en'), true],
  ['cs', createBaseStore('CZ', 'en'), false],
  ['de', createBaseStore('DE', 'de_DE'), true],
  ['JA', createBaseStore('JP', 'ja'), false],
  ['EN', {}, false],
])('whether the language "%s" is supported with the base store %j: %s', (language, baseStore, isSupported) => {
  expect(languageSupported(language, baseStore)).toBe(isSupported);
});

test('the language comes from the member, else from the phone', () => {
  fillRuntime({ getState: () => ({ ...state, baseStore: { data: createBaseStore('DE', 'de') } }) });
  stage.emit('device', 'change', { locale: 'de-DE' });
  expect(getLocaleLanguage()).toBe('DE');
  stage.emit('device', 'change', { locale: 'ja-JP' });
  expect(getLocaleLanguage()).toBe('EN');
  const data = { language: { isocode: 'en' }, country: { isocode: 'CA' } };
  fillRuntime({ getState: () => ({ ...state, user: { data } }) });
  expect([getLocaleLanguage(), getLocaleLanguage(true)]).toEqual(['EN', 'en_CA']);
});

test.each([
  ['', 'en-CA', 'en-CA'],
  ['', 'de-DE', 'de'],
  ['', 'en-GB', 'en'],
  ['', 'fr', 'en'],
  ['fr_CA', 'de-DE', 'fr-CA'],
])('with the stored language "%s", on a phone set to %s, the intro screen uses "%s"', async (stored, phone, spoken) => {
  await keyValueStore.set('language', stored);
  stage.emit('device', 'change', { locale: phone });
  tr.setLocale('xx');
  await setIntroLanguage();
  expect(tr.currentLocale()).toBe(spoken);
  expect([changeLanguage(spoken), changeLanguage('')]).toEqual([false, false]);
});

test('loading the language module late does not change the current language', async () => {
  await jest.isolateModulesAsync(async () => {
    const { tr: texts } = require('@/i18n') as typeof import('@/i18n');
    texts.setLocale('fr');
    require('./language');
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(texts.currentLocale()).toBe('fr');
  });
});

test.each([
  ['de_DE', 'de-DE'],
  ['en_ca', 'en-CA'],
  ['en', 'en'],
])('%s becomes the language tag %s', (code, tag) => {
  expect(formatLocale(code)).toBe(tag);
});

test.each([
  ['US', 'en', 1234.5, 'USD', '$1,234.50'],
  ['US', 'en', 1234.5, 'SEK', 'kr1,234.50'],
  ['US', 'en', 1.005, 'USD', '$1.01'],
  ['US', 'en', 0.1 + 0.2, 'USD', '$0.30'],
  ['CA', 'fr', 1234.5, 'CAD', '1 234,50 $'],
  ['DE', 'de', 1234.5, 'EUR', '1.234,50 €'],
  ['PL', 'pl', 12345.5, 'PLN', '12 345,50 zł'],
  ['SE', 'sv', 1234.5, 'SEK', '1 234,50 kr'],
  ['CH', 'de', 1234.5, 'CHF', "CHF 1'234.50"],
  ['US', 'en', 1, 'no currency', ''],
  ['US', 'en', Number.NaN, 'USD', ''],
])('in country %s with language "%s", %d %s is shown as "%s"', (country, language, amount, currency, text) => {
  enterEnvironment('vke_local');
  stage.emit('device', 'change', { country });
  fillRuntime({ getState: () => ({ ...state, baseStore: { data: createBaseStore(country, language) } }) });
  tr.setLocale(language);
  // JavaScript engines use different spaces and apostrophes in formatted numbers, so replace them before comparing.
  expect(
    formatCurrencyValue(amount, currency)
      .replace(/[\u00a0\u202f]/g, ' ')
      .replace('’', "'"),
  ).toBe(text);
});

test('formats a plain number with the requested number of digits', () => {
  tr.setLocale('en');
  expect([formatCurrencyValue(5), formatCurrencyValue(5, undefined, 2)]).toEqual(['5', '5.00']);
});
