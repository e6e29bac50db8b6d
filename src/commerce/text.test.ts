import { getCurrencyCodeForLoyaltyZone, getCurrencyForLoyaltyZone, normalizeCurrencyValue } from './currency';
import {
  defaultToEmptyString,
  format,
  normaliseTypography,
  removeMultiSpaces,
  stripPhonePunctuation,
  titleCase,
} from './text';

test('fills the placeholders of a template, but not those in the values', () => {
  expect(format('a{0}b{1}', ['x'])).toBe('axb{1}');
  expect(format('{0}{1}{01}', ['{1}', null])).toBe('{1}{1}{01}');
});

test('capitalises words and keeps accented letters', () => {
  const texts = ['COLOR GROUP', 'instockStores', 'wyczyść WSZYSTKO', 'ärmel-länge', 'éclair'];
  expect(texts.map(titleCase)).toEqual(['Color Group', 'Instock Stores', 'Wyczyść Wszystko', 'Ärmel-länge', 'Éclair']);
});

test('removes extra spaces and characters that forms refuse', () => {
  expect(removeMultiSpaces('  1 \t Main   St ')).toBe('1 Main St');
  expect(removeMultiSpaces(undefined)).toBeUndefined();
  expect([0, undefined, 'a'].map(defaultToEmptyString)).toEqual(['', '', 'a']);
  expect(['+1 (415) 555-1234', '(415) 555-0142 x12'].map(stripPhonePunctuation)).toEqual([
    '+14155551234',
    '(415) 555-0142 x12',
  ]);
  expect(normaliseTypography('12–14 O’Brien St, “B”\u200b')).toBe('12-14 O\'Brien St, "B"');
});

test.each([
  ['GBR', 'GBP', '£', '£25'],
  ['CHE', 'CHF', '€', '25€'],
  ['IN', 'INR', '₹', '25₹'],
  ['US', 'EUR', '€', '25€'],
  [undefined, 'EUR', '€', '25€'],
])('loyalty zone %s uses the currency %s with the symbol %s', (zone, code, symbol, written) => {
  expect([getCurrencyCodeForLoyaltyZone(zone), getCurrencyForLoyaltyZone(zone)]).toEqual([code, symbol]);
  expect(normalizeCurrencyValue(code, symbol, 25)).toBe(written);
});
