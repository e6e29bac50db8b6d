import { checkCardNumber, getSecurityCodePattern } from '@/commerce/cardNumbers';
import { stripPhonePunctuation } from '@/commerce/text';
import { createAmericanTownFields, type Field } from '@/features/addresses';
import { trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import { automation } from '@/ui/automation';
import type { BillingValues } from '../billing/values';

const { Checkout, Error: errors, Form, FormikPresets } = trKeys;
const testIds = automation.id.SelfCheckoutCCForm;

export type CardValues = BillingValues & {
  cardNumber: string;
  expiration: string;
  cvNumber: string;
  cardHolderName: string;
  saveCard: boolean;
  defaultPayment: boolean;
};

/** Hides all but the last four digits, so that nobody else can read the number on the screen. */
export const maskCreditCard = (number: string) => number.replace(/\S(?=.{4})/g, '*');

/** "09/31" is September of 2031. */
export function readExpiration(expiration: string) {
  const [month = '', year = ''] = expiration.split('/');
  return { month, year: year.length === 2 ? `20${year}` : year };
}

const hasValidMonth = (expiration = '') => {
  const month = Number(readExpiration(expiration).month);
  return month >= 1 && month <= 12;
};

export const cardFields: Field<keyof CardValues>[] = [
  { name: 'cardNumber', label: Checkout.CARD_NUMBER, preset: 'cardNumber', rule: ({ cc }) => cc().required() },
  {
    name: 'expiration',
    label: Checkout.EXPIRATION,
    preset: 'expiration',
    rule: ({ ccExpiry }, tr) =>
      ccExpiry.required().test('month', tr.string(FormikPresets.INVALID_CREDIT_CARD_EXP_DATE_ERROR), hasValidMonth),
  },
  {
    name: 'cvNumber',
    label: Checkout.CVV,
    preset: 'cvv',
    rule: (_presets, tr) =>
      textRules()
        .required()
        .when('cardNumber', (number, rules) =>
          rules.matches(
            getSecurityCodePattern(checkCardNumber(String(number)).type),
            tr.string(FormikPresets.INVALID_VALUE_ERROR),
          ),
        ),
  },
  {
    name: 'cardHolderName',
    label: Checkout.NAME_ON_CARD,
    preset: 'cardHolderName',
    rule: () => textRules().required(),
  },
];

/** The fields of a billing address that is not the same as the delivery address. */
export const getBillingFields = (country?: string): Field<keyof BillingValues>[] => [
  {
    name: 'firstName',
    label: Form.FIRST_NAME,
    preset: 'firstName',
    rule: (_presets, tr) => textRules().required().min(2, tr.string(errors.FORM_MORE_LETTER)),
    automationId: testIds.FirstName,
  },
  {
    name: 'lastName',
    label: Form.LAST_NAME,
    preset: 'lastName',
    rule: () => textRules().required(),
    automationId: testIds.LastName,
  },
  {
    name: 'line1',
    label: Form.ADDRESS,
    preset: 'address',
    input: 'suggestions',
    rule: () => textRules().required(),
    automationId: testIds.BillingAddress,
  },
  { name: 'line2', label: Form.ADDRESS_2, isMarkedOptional: true, preset: 'address2', automationId: testIds.LineTwo },
  ...createAmericanTownFields(country, { postalCode: testIds.PostalCode, town: testIds.City, region: testIds.State }),
  {
    name: 'phone',
    label: Form.PHONE,
    preset: 'phone',
    normalise: stripPhonePunctuation,
    rule: ({ phone }) => phone.required(),
    automationId: testIds.Phone,
  },
];
