import dayjs from 'dayjs';
import { type CardType, checkCardNumber, getSecurityCodePattern } from '@/commerce/cardNumbers';
import { emailRegex } from '@/commerce/email';
import { VellsClient } from '@/core/client';
import { isMerak } from '@/env';
import { type TextKey, type Texts, tr, trKeys } from '@/i18n';
import {
  defaultMessages,
  type FieldRules,
  type Fields,
  fieldsOf,
  isRequired,
  type Schema,
  schema,
  textRules,
} from '@/platform/forms';
import { dates } from '@/platform/text';

const { INVALID_VALUE_ERROR, REQUIRED_FIELD } = trKeys.FormikPresets;
defaultMessages.invalid = () => tr.string(INVALID_VALUE_ERROR);
defaultMessages.required = () => tr.string(REQUIRED_FIELD);

const canadianPostalCodePattern = /^[A-Za-z]\d[A-Za-z][ -]?\d[A-Za-z]\d$/;
const pinCodePattern = /^[1-9]\d{5}$/;
/** Postal codes by country. In other countries the code has five digits, and more text may follow. */
const postalCodePatterns: Readonly<Partial<Record<string, RegExp>>> = {
  CA: canadianPostalCodePattern,
  // Indian codes are often written in two halves, with a space between them.
  IN: /^[1-9]\d{2} ?\d{3}$/,
};
const phonePattern = /^(?:\+?(\d*)-?)?(?:\(?(\d{3})\)?-?)?(?:(\d{3})[-(]?(\d{2,4})-?(\d{2})\)?)$/;
const fullDatePattern = /^(0[1-9]|[12]\d|3[01])\/(0[1-9]|1[012])\/(19|20)\d\d$/;

const americanCardTypes: CardType[] = ['american-express', 'discover', 'mastercard', 'visa'];
const indianCardTypes: CardType[] = [...americanCardTypes, 'maestro', 'rupay', 'jcb', 'diners-club'];

const getFullMonthsSince = (typed: string, pattern: string) => {
  const day = dates.parse(typed, pattern, true);
  return day ? Math.trunc(dates.monthsBetween(day, dayjs())) : Number.NaN;
};
const dateFormat = 'DD/MM/YYYY';

/**
 * Returns the latest year that students may enter: the last year of the decade in which "this year + 49" lies, but at
 * most 2099. In 2025 it is 2079.
 */
const getLatestGraduationYear = (thisYear: number) => Math.min(Math.floor((thisYear + 49) / 10) * 10 + 9, 2099);

function isCityOrPostalCode(place: string) {
  // Names of towns can contain accents and signs: Montréal, Sacré-Cœur, St. Louis, Winston-Salem, Coeur d’Alene.
  if (/^[\p{L}\p{M}.'’, -]+$/u.test(place)) return true;
  // In suggested addresses, a comma and the town or province follow the postal code.
  const [code = ''] = place.split(',');
  return (postalCodePatterns[VellsClient.getInstance().getAppCountry()] ?? /^\d{5}\b/).test(code.trim());
}

/**
 * The validation rules of all fields that several forms use, with messages in the language of `tr`. A form can add
 * further rules, such as `required`, a label or a limit.
 */
export function regexSchemaPresets(tr: Texts) {
  const { Error: errors, Form, FormikPresets } = trKeys;
  const invalid = tr.string(FormikPresets.INVALID_VALUE_ERROR);
  const name = textRules().matches(/\S/, tr.string(FormikPresets.INVALID_NAME_ERROR));
  const birthDate = textRules()
    .matches(fullDatePattern, invalid)
    .test('DOB', invalid, (date) => date === undefined || dates.parse(date, dateFormat, true) !== null);
  const atLeast = (years: string) =>
    birthDate.test(
      'DOB',
      tr.string(errors.ACCOUNT_ONLY_ABOVE_YEARS_OLD, { field: years }),
      (date) => date === undefined || getFullMonthsSince(date, dateFormat) >= Number(years) * 12,
    );
  return {
    caPostalCode: textRules().matches(canadianPostalCodePattern, invalid),
    country: textRules().label(invalid),
    firstName: name,
    lastName: name,
    birthday: textRules()
      .matches(/^(0[1-9]|1[012])\/(19|20)\d\d$/, invalid)
      .test('DOB', invalid, (month) => month === undefined || getFullMonthsSince(month, 'MM/YYYY') >= 0),
    vkeBirthday: atLeast('16'),
    birthdayWithDate: atLeast(tr.string(FormikPresets.ACCOUNT_ONLY_ABOVE_YEARS_OLD)),
    zip: textRules().matches(/^\d{5}(-\d{4})?$/, invalid),
    phone: textRules().matches(phonePattern, invalid),
    vkePhone: textRules()
      .matches(/^\+?\d[\d ]+$/, tr.string(FormikPresets.INVALID_PHONE_NUMBER))
      .min(6, tr.string(Form.MIN_PHONE_LENGTH_SHIPPING_ADDRESS))
      .max(20, tr.string(Form.MAX_PHONE_LENGTH_SHIPPING_ADDRESS)),
    email: textRules().matches(emailRegex, tr.string(FormikPresets.INVALID_EMAIL_ERROR)),
    cvv: textRules().when('cardType', (cardType, rules) => rules.matches(getSecurityCodePattern(cardType), invalid)),
    /** The form shows a saved card number with asterisks, so it passes the real digits as `unmasked`. */
    cc: (unmasked?: string) =>
      textRules().test('CCTypeNumber', tr.string(FormikPresets.INVALID_CREDIT_CARD_ERROR), (number = '') => {
        const { type, isValid } = checkCardNumber(
          (number.includes('*') ? (unmasked ?? '') : number).replace(/\s/g, ''),
        );
        return isValid && type !== undefined && (isMerak ? indianCardTypes : americanCardTypes).includes(type);
      }),
    ccExpiry: textRules().matches(/^\d{2}\/\d{2}$/, tr.string(FormikPresets.INVALID_CREDIT_CARD_EXP_DATE_ERROR)),
    graduationYear: textRules().test('Year', invalid, (year = '') => {
      const thisYear = dayjs().year();
      return /^20\d\d$/.test(year) && Number(year) >= thisYear && Number(year) <= getLatestGraduationYear(thisYear);
    }),
    hasCapitalLetterPassword: (message: TextKey) => textRules().matches(/[A-Z]/, tr.string(message)),
    noNumbers: textRules().matches(/^[^0-9]*$/, tr.string(FormikPresets.NO_NUMBERS)),
    validCityAddress: textRules().test(
      'line1',
      tr.string(FormikPresets.INVALID_CITY_STATE_ZIP),
      (place) => place === undefined || isCityOrPostalCode(place),
    ),
    amaPinCode: textRules().matches(pinCodePattern, tr.string(FormikPresets.INVALID_PIN_CODE)),
    /** Has no messages, because the list of rules below the field says what is missing. */
    password: textRules()
      .required()
      .matches(/^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)(?=.*\W)[A-Za-z\d\W]{8,}$/),
  } satisfies Record<string, FieldRules | ((value: never) => FieldRules)>;
}

export const defineSchema = (fields: Fields): Schema => schema(fields);

type FormConfig = { validationSchema?: Schema | (() => Schema); initialValues: object };

/** Returns true if all required fields have an initial value, so that the form can be submitted at once. */
export function initialValidation({ validationSchema, initialValues }: FormConfig): boolean {
  const rules = typeof validationSchema === 'function' ? validationSchema() : validationSchema;
  const values = initialValues as Record<string, unknown>;
  return Object.entries(rules ? fieldsOf(rules) : {}).every(([name, chain]) => !isRequired(chain) || values[name]);
}

export const defaultFormikConfig = { validateOnChange: true, validateOnBlur: true };
