import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import countBy from 'lodash/countBy';
import { czCZ } from './czCZ';
import { daDK } from './daDK';
import { deDE } from './deDE';
import enCA from './enCA.json';
import enIN from './enIN.json';
import enUK from './enUK.json';
import { enUS } from './enUS';
import { esES } from './esES';
import { frCA } from './frCA';
import { frFR } from './frFR';
import { itIT } from './itIT';
import type { Table } from './keys';
import { nlNL } from './nlNL';
import { plPL } from './plPL';
import { svSE } from './svSE';
import { collectTexts } from './testing';

type Texts = ReadonlyMap<string, string>;
const readTexts = (...tables: Table[]): Texts =>
  new Map(tables.flatMap((table) => [...(collectTexts(table) as Map<string, string>)]));

type Language = {
  table: Table;
  /** The English texts that this language translates, where they differ from American English. */
  english?: Table[];
  /**
   * True for British, Canadian and Indian English. These tables are not translations, so they may contain English
   * words.
   */
  isEnglish?: boolean;
  /** Words that must not appear: the wrong form of address, such as "Sie" in place of "du", or rejected terms. */
  forbiddenWords?: RegExp;
};

const europeanEnglish = [enUK];
const languages: Readonly<Record<string, Language>> = {
  enCA: { table: enCA, isEnglish: true },
  enIN: { table: enIN, isEnglish: true },
  enUK: { table: enUK, isEnglish: true },
  frCA: {
    table: frCA,
    forbiddenWords: /(?<!\p{L})(tu|ton|ta|tes|toi)(?!\p{L})|cueill(?!ette)|Loop ?MC|adhérer maintenant/iu,
  },
  czCZ: { table: czCZ, english: europeanEnglish },
  daDK: { table: daDK, english: europeanEnglish, forbiddenWords: /(?<!\p{L})(De|Dem|Deres)(?!\p{L})/u },
  deDE: { table: deDE, english: europeanEnglish, forbiddenWords: /(?<!\p{L})(Sie|Ihre?[mnrs]?|Münzen?)(?!\p{L})/u },
  esES: {
    table: esES,
    english: europeanEnglish,
    forbiddenWords: /(?<!\p{L})(ustedes|usted|carrito|bolsa|monedas?)(?!\p{L})/iu,
  },
  frFR: { table: frFR, english: europeanEnglish, forbiddenWords: /(?<!\p{L})(tu|ton|ta|tes|toi)(?!\p{L})/iu },
  itIT: { table: itIT, english: europeanEnglish, forbiddenWords: /(?<!\p{L})(Lei|Suoi?|Sua|monete?)(?!\p{L})/u },
  nlNL: { table: nlNL, english: europeanEnglish, forbiddenWords: /(?<!\p{L})(u|uw)(?!\p{L})/iu },
  plPL: { table: plPL, english: europeanEnglish, forbiddenWords: /(?<!\p{L})(Pani?|Twój|Twoj[ae]|Twoich)(?!\p{L})/u },
  svSE: { table: svSE, english: europeanEnglish, forbiddenWords: /(?<!\p{L})(ni|er|ert|era)(?!\p{L})/iu },
};

const placeholderPattern = /\{\{\w+\}\}|\$\{\w+\}/g;
const getSortedMatches = (text: string, pattern: RegExp) => String(text.match(pattern)?.sort() ?? []);
const removePlaceholders = (text: string) => text.replace(placeholderPattern, '');
const normalise = (text: string) => text.trim().replace(/\s+/g, ' ').toLowerCase();
const isUpperCase = (text: string) => removePlaceholders(text) === removePlaceholders(text).toUpperCase();
/** Texts of up to three letters may be abbreviations, so their capitals are not checked. */
const isPhrase = (text: string) => (removePlaceholders(text).match(/\p{L}/gu)?.length ?? 0) > 3;
const getOuterBlanks = (text: string) => [/^\s/.test(text), /\s$/.test(text)].join();

/** Names that are the same in every language. */
const untranslatedNames = new Set([
  'Facebook',
  'Apple ID',
  'Allday',
  'Gold Loop',
  "Vell's Gold Loop",
  'PayPal',
  'PAYPAL',
  'Venmo',
  'Apple Pay',
  'Google Pay',
  'Sofort',
  'iDEAL',
  'Bancontact',
  'EPS',
  'Dotpay',
  'Afterpay',
  'Klarna',
  'Visa',
  'American Express',
  'Mastercard',
  'Maestro',
  'Diners Club',
  'Dankort',
  'Carte Bancaire',
  'Happy Returns',
  "Vell's",
  "Vell's®",
  'Vells',
  "Vell's® Allday",
  'WHATSAPP',
  'Messenger',
  'Corvane®',
  'Thermore®',
  'Thermore® Ecodown',
  'Repreve®',
  'GB',
  'EN',
]);

// Translations leave out texts that have no words to translate: names, numbers, web addresses and contact details.
const needsTranslation = (text: string) =>
  /\p{L}/u.test(removePlaceholders(text)) && !untranslatedNames.has(text) && !/^(https:|\{\{\w+\}\}($|\/))/.test(text);

/** The longest title, in characters, that fits on the screen of a small phone. */
const maxTitleLength = 22;
const sourceFolder = join(__dirname, '..');
const titleKeys = new Set(
  readdirSync(sourceFolder, { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.tsx?$/.test(name))
    .flatMap((name) => [
      ...readFileSync(join(sourceFolder, name), 'utf8').matchAll(/headerTitleScreen: (?:trKeys\.)?([\w.]+)/g),
    ])
    .map(([, key]) => key),
);

/** Returns true if the translation of a text is wrong. */
type Check = (text: string, english: string, key: string, language: Language) => boolean;

const textChecks: Readonly<Record<string, Check>> = {
  empty: (text) => text === '',
  placeholders: (text, english) =>
    getSortedMatches(text, placeholderPattern) !== getSortedMatches(english, placeholderPattern),
  figures: (text, english) =>
    getSortedMatches(removePlaceholders(text), /\d+/g) !== getSortedMatches(removePlaceholders(english), /\d+/g),
  'blanks at the ends': (text, english) => getOuterBlanks(text) !== getOuterBlanks(english),
  capitals: (text, english) => isPhrase(english) && isUpperCase(text) !== isUpperCase(english),
  'English words': (text, _english, _key, { isEnglish }) =>
    !isEnglish && /\b(the|your|and|please|with|this)\b/i.test(removePlaceholders(text)),
  'words to avoid': (text, _english, _key, { forbiddenWords }) =>
    / {2}|\.\.\./.test(text) || (forbiddenWords?.test(text) ?? false),
  'long titles': (text, english, key) =>
    titleKeys.has(key) &&
    removePlaceholders(text).length > maxTitleLength &&
    removePlaceholders(text).length > removePlaceholders(english).length,
};

/** Keys of texts that are correct although a check reports them, by check and section. */
type Exceptions = { [check: string]: { [section: string]: string[] } };

function readExceptions(language: string) {
  const exceptions: Exceptions = JSON.parse(readFileSync(join(__dirname, 'exceptions', `${language}.json`), 'utf8'));
  return (check: string) =>
    Object.entries(exceptions[check] ?? {})
      .flatMap(([section, names]) => names.map((name) => `${section}.${name}`))
      .sort();
}

describe.each(Object.entries(languages))('texts in %s', (name, language) => {
  const meant = readExceptions(name);
  const catalogue = readTexts(enUS, ...(language.english ?? []));
  const texts = readTexts(language.table);

  test('every key also exists in English', () => {
    expect([...texts.keys()].filter((key) => !catalogue.has(key))).toEqual([]);
  });

  test.each(Object.entries(textChecks))('only the listed exceptions fail the check "%s"', (check, isWrong) => {
    const wrong = [...texts].filter(
      ([key, text]) => (text !== '' || check === 'empty') && isWrong(text, catalogue.get(key) ?? '', key, language),
    );
    expect(wrong.map(([key]) => key).sort()).toEqual(meant(check));
  });

  test('all texts are translated, except those that stay English', () => {
    if (language.isEnglish) return;
    const missing = [...catalogue]
      .filter(([key, text]) => needsTranslation(text) && !texts.has(key))
      .map(([key]) => key);
    expect(missing.sort()).toEqual(meant('english'));
  });

  test('the same English text is always translated in the same way', () => {
    const translations = Map.groupBy(texts, ([key]) => normalise(catalogue.get(key) ?? ''));
    const different = [...translations.values()].flatMap((entries) => {
      const [usual] = Object.entries(countBy(entries, ([, text]) => normalise(text))).sort(([, a], [, b]) => b - a);
      return entries.filter(([, text]) => normalise(text) !== usual?.[0]).map(([key]) => key);
    });
    expect(different.sort()).toEqual(meant('wording'));
  });
});
