import enCA from './enCA.json';
import { enUS } from './enUS';
import { frCA } from './frCA';
import { type Table, textsByKey } from './keys';

const read = (table: Table) => textsByKey(table) as Map<string, string>;
const catalogue = read(enUS);
const placeholders = (text = 'no such key') => text.match(/\{\{\w+\}\}|\$\{\w+\}/g)?.sort() ?? [];

test.each(Object.entries({ enCA, frCA }))('%s has the keys and the placeholders of the catalogue', (_, table) => {
  const wrong = [...read(table)].filter(
    ([key, text]) =>
      !catalogue.has(key) || String(placeholders(text)) !== String(placeholders(catalogue.get(key))) || text === '',
  );
  expect(wrong).toEqual([]);
});

// A translation leaves out what has no words of its own: empty texts, web addresses and contact details.
const hasWords = (text: string) => text !== '' && !/^(https:|\{\{\w+\}\}($|\/))/.test(text);

const shownInEnglish = {
  frCA: {
    DEFAULT_LOCALE: ['COUNTRY', 'LANGUAGE'],
    OptionalRegistration: ['HEADER', 'WELCOME_MESSAGE', 'EXTRA_BENEFIT_VERBIAGE', 'SUBMIT'],
    Raffles: ['RAFFLE_COST', 'RAFFLE_ERROR'],
    DevTools: ['FEATURE_FLAG_OVERRIDES'],
    Profile: ['MEMBER_ID', 'ORDER_HISTORY', 'COIN_BALANCE'],
    PreLogin: ['COUNTRY_LANGUAGE', 'COUNTRY', 'LANGUAGE', 'CONFIRM', 'COUNTRY_LANGUAGE_SELECT'],
    FormikPresets: [
      'INVALID_NAME_ERROR',
      'EMAIL_NOT_REGISTERED',
      'CREATE_ACCOUNT_LINK',
      'ELIGIBLE_FOR_DELIVERY',
      'INELIGIBLE_FOR_DELIVERY',
      'INVALID_PIN_CODE',
      'INVALID_PHONE_MINIMUM_LENGTH',
    ],
    Settings: ['E_GIFT_CARDS'],
    Common: ['GOT_IT'],
    Form: ['REQUIRED_TEXT', 'ADDRESS_NAME', 'PIN_CODE', 'MAX_CITY_LENGTH'],
    Error: [
      'APPLE_PAY_UNAVAILABLE',
      'PROMO_CART_NO_LONGER_QUALIFIES',
      'INVALID_PROMO',
      'PROMO_NOT_APPLICABLE',
      'PROMO_ALREADY_APPLIED',
      'PROMO_EXPIRED_AND_REMOVED',
      'PROMO_INELIGIBLE_CART',
      'DUPLICATE_ADDRESS_NAME',
      'GIFT_CARD_MAX_QUANTITY_ERROR_FAV',
      'E_GIFT_CARD_IN_BAG',
      'E_GIFT_NOT_ADDED',
      'E_GIFT_MAX_QTY_ERROR',
      'FAVORITES_MAX_QTY',
      'INVALID_BENEFIT',
    ],
  },
};

test.each([['frCA', frCA, shownInEnglish.frCA]] as const)('%s translates all that it should', (_, table, english) => {
  const translated = read(table);
  const missing = [...catalogue].filter(([key, text]) => hasWords(text) && !translated.has(key)).map(([key]) => key);
  const expected = Object.entries(english).flatMap(([section, names]) => names.map((name) => `${section}.${name}`));
  expect(missing.sort()).toEqual(expected.sort());
});
