import { createTextKeys, type Table } from './keys';
import { createTranslator } from './translator';

const englishTexts = {
  Bag: { ADD: 'ADD', ITEMS: '{{quantity}} items', PREFIX: 'Add', SITE: '{{site}}/help' },
  reviews: { helpful: { count: { zero: '', one: 'One person', other: '{{count}} people' } } },
};
const canadianTexts = { Bag: { ADD: 'ADD, eh' } };
const frenchTexts = { Bag: { ADD: 'AJOUTER', ITEMS: '{{quantity}} articles', PREFIX: '' } };
const keys = createTextKeys(englishTexts);

function createTestTranslator() {
  const tr = createTranslator(() => ({ site: 'https://{{country}}.shop.example' }));
  tr.addTranslations(() => new Map<string, () => Table>([['en', () => englishTexts]]));
  tr.addTranslations(
    () =>
      new Map<string, () => Table>([
        ['en-ca', () => canadianTexts],
        ['fr', () => frenchTexts],
      ]),
  );
  return tr;
}

test.each([
  ['en', 'ADD'],
  ['en-CA', 'ADD, eh'],
  ['EN-ca', 'ADD, eh'],
  ['en-GB', 'ADD'],
  ['fr-CA', 'AJOUTER'],
  ['fr_FR', 'AJOUTER'],
  ['FR', 'AJOUTER'],
  ['ja', 'ADD'],
  ['', 'ADD'],
])('the language code "%s" selects the text "%s"', (code, text) => {
  const tr = createTestTranslator();
  expect(tr.string(keys.Bag.ADD, { locale: code })).toBe(text);
  tr.setLocale(code);
  expect(tr.string(keys.Bag.ADD)).toBe(text);
});

test('a text that the table lacks is shown in English, and an empty text stays empty', () => {
  const tr = createTestTranslator();
  tr.setLocale('fr');
  expect(tr.string(keys.reviews.helpful.count, { count: 1 })).toBe('One person');
  expect(tr.string(keys.Bag.PREFIX)).toBe('');
});

test.each([
  [0, ''],
  [1, 'One person'],
  [7, '7 people'],
])('a text has the right plural form for the count %d', (count, text) => {
  expect(createTestTranslator().string(keys.reviews.helpful.count, { count })).toBe(text);
});

test('only French has a blank before a colon', () => {
  const tr = createTestTranslator();
  const written = ['de-DE', 'fr-CA'].map((locale) => {
    tr.setLocale(locale);
    return tr.withColon('Taille');
  });
  expect(written).toEqual(['Taille:', 'Taille\u00a0:']);
});

test('the placeholders of a text are filled in, but not those inside a caller’s values', () => {
  const tr = createTestTranslator();
  expect(tr.string(keys.Bag.ITEMS)).toBe('{{quantity}} items');
  expect(tr.string(keys.Bag.ITEMS, { quantity: '{{site}} $&', other: 1 })).toBe('{{site}} $& items');
  expect(tr.string(keys.Bag.SITE, { country: 'de' })).toBe('https://de.shop.example/help');
});

test('each listener is called when the language changes, until the listener is removed', () => {
  const tr = createTestTranslator();
  const messages: string[] = [];
  const listenOnce = (code: string) => {
    messages.push(`once ${code}`);
    tr.removeLocaleListener(listenOnce);
  };
  tr.addLocaleListener(listenOnce);
  tr.addLocaleListener((code) => messages.push(`${code} ${tr.string(keys.Bag.ADD)}`));
  tr.setLocale('fr');
  tr.setLocale('en');
  expect(messages).toEqual(['once fr', 'fr AJOUTER', 'en ADD']);
});

test('money and numbers have the format of the language', () => {
  const tr = createTestTranslator();
  const exact = { toString: () => '1234.5' };
  expect(tr.currency({ value: exact, currencyCode: 'USD' })).toBe('$1,234.50');
  expect(tr.number(4.56, { maximumFractionDigits: 1 })).toBe('4.6');
  tr.setLocale('fr-CA');
  expect(tr.currency(1234.5, 'CAD').replace(/\s/g, ' ')).toBe('1 234,50 $');
  expect(tr.number(4.56, { maximumFractionDigits: 1 })).toBe('4,6');
  expect(() => tr.currency(1, 'no currency')).toThrow();
});

test('numbers keep their decimal places, and French uses the singular for zero', () => {
  const tr = createTranslator(() => ({}));
  const written = (locale: string) => {
    tr.setLocale(locale);
    return [tr.decimal(1234.5, 2), tr.isOne(0), tr.isOne(1), tr.isOne(2)];
  };
  expect(written('en')).toEqual(['1,234.50', false, true, false]);
  expect(written('fr-CA')).toEqual(['1\u00a0234,50', true, true, false]);
});
