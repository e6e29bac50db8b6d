import { VellsClient } from '@/core/client';
import { env, setEnvironment } from '@/env';
import { tr, trKeys } from '@/i18n';
import { type FieldRules, textRules } from '@/platform/forms';
import { defineSchema, initialValidation, regexSchemaPresets } from './presets';

const originalEnv = env;
beforeEach(() => jest.useFakeTimers({ now: new Date(2025, 2, 15, 12) }));
afterEach(() => {
  jest.useRealTimers();
  setEnvironment(originalEnv);
});

const getPresets = () => regexSchemaPresets(tr);
const getError = (chain: FieldRules, value: string, others = {}) =>
  chain.label('It').check('field', { field: value, ...others });

type TextPreset = {
  [Name in keyof ReturnType<typeof getPresets>]: ReturnType<typeof getPresets>[Name] extends FieldRules ? Name : never;
}[keyof ReturnType<typeof getPresets>];
const examplesByPreset: Partial<Record<TextPreset, { good: string[]; bad: string[] }>> = {
  caPostalCode: { good: ['K1A 0B1', 'k1a0b1', 'K1A-0B1', ''], bad: ['K1A  0B1', 'K1A 0B'] },
  firstName: { good: ['123', 'Mary Ann', ''], bad: ['   '] },
  zip: { good: ['10001', '10001-1234'], bad: ['1000', '10001-12'] },
  phone: { good: ['4155551234', '(415)555-1234', '+1-415-555-1234', '5551234', ''], bad: ['415 555 1234', '123456'] },
  vkePhone: { good: ['+44 20 7946 0018', '123456'], bad: ['12', '+1', '1'.repeat(21)] },
  email: { good: ['jo@example.com', 'A.b@EXAMPLE.co.uk'], bad: ['jo@example', 'jo example@x.com', 'jo@x.com '] },
  amaPinCode: { good: ['110001'], bad: ['011000', '11000', '1100011'] },
  ccExpiry: { good: ['12/30'], bad: ['1230', '12/2030'] },
  noNumbers: { good: ['New York'], bad: ['5th Avenue'] },
  birthday: { good: ['03/2025', '04/2025', '12/1999', ''], bad: ['05/2025', '13/2000', '12/1899'] },
  vkeBirthday: { good: ['15/03/2009', '29/02/2000', ''], bad: ['16/03/2009', '31/02/2000', '1/1/2000'] },
  graduationYear: { good: ['2025', '2079'], bad: ['', '2024', '2080', '1999'] },
  password: { good: ['Abcdefg1!', 'Abcdef 1'], bad: ['', 'Abcdefg1_', 'abcdefg1!', 'Abc1!'] },
};

test.each(Object.entries(examplesByPreset))(
  'the preset %s accepts the good examples and rejects the bad ones',
  (name, { good, bad }) => {
    const chain = getPresets()[name as TextPreset];
    expect(good.filter((value) => getError(chain, value) !== undefined)).toEqual([]);
    expect(bad.filter((value) => getError(chain, value) === undefined)).toEqual([]);
  },
);

test('graduation years are accepted up to 2099', () => {
  jest.setSystemTime(new Date(2055, 0, 1));
  expect(['2054', '2055', '2099'].map((year) => getError(getPresets().graduationYear, year))).toEqual([
    'It is invalid',
    undefined,
    undefined,
  ]);
});

test('the first broken rule gives the message, and the message contains the label', () => {
  const email = getPresets().email.required(tr.string(trKeys.Error.UNEXPECTED));
  expect(getError(email, 'jo')).toBe('Please enter a valid email address.');
  expect(getError(email, '')).toBe(tr.string(trKeys.Error.UNEXPECTED));
  expect(getError(getPresets().zip.required(), '1')).toBe('It is invalid');
  expect(getError(getPresets().vkePhone, '12')).toBe('Minimum length is 6 characters');
  expect(getError(getPresets().vkeBirthday, '16/03/2009')).toBe(
    'You can create an account if you are above 16 years old.',
  );
});

test.each([
  [undefined, ['123', '1234'], ['12345']],
  ['003', ['1234'], ['123']],
  ['visa', ['123'], ['1234']],
])('the length of the security code depends on the card type %s', (cardType, good, bad) => {
  const error = (code: string) => getError(getPresets().cvv, code, { cardType });
  expect(good.map(error)).toEqual(good.map(() => undefined));
  expect(bad.map(error)).toEqual(['It is invalid']);
});

test('a masked card number is checked by its real digits, and only the edition’s card types are accepted', () => {
  const jcb = '3530 1113 3330 0000';
  const isGood = (number: string, unmasked?: string) => getError(getPresets().cc(unmasked), number) === undefined;
  expect(isGood('**** **** **** 1111', '4111111111111111')).toBe(true);
  expect([isGood('**** **** **** 1111'), isGood(''), isGood('4111 1111 1111 1112'), isGood(jcb)]).not.toContain(true);
  setEnvironment({ ...originalEnv, app: { ...originalEnv.app, regionCode: 'merak' } });
  expect(isGood(jcb)).toBe(true);
});

test('the input accepts a town, or a postal code in the format of the shop’s country', () => {
  const country = jest.spyOn(VellsClient.getInstance(), 'getAppCountry');
  const places = ['Sacré-Cœur, QC', '12345 Main St', '560001', '560 001', 'K1A 0B1 ', 'K0A 1A0, ON'];
  const accepted = () => places.filter((place) => getError(getPresets().validCityAddress, place) === undefined);
  country.mockReturnValue('US');
  expect(accepted()).toEqual(['Sacré-Cœur, QC', '12345 Main St']);
  country.mockReturnValue('CA');
  expect(accepted()).toEqual(['Sacré-Cœur, QC', 'K1A 0B1 ', 'K0A 1A0, ON']);
  country.mockReturnValue('IN');
  expect(accepted()).toEqual(['Sacré-Cœur, QC', '560001', '560 001']);
});

test('a form can be submitted at once if all required fields have an initial value', () => {
  const validationSchema = () => defineSchema({ name: textRules().required(), note: textRules() });
  expect(initialValidation({ validationSchema, initialValues: { name: '', note: 'x' } })).toBe(false);
  expect(initialValidation({ validationSchema, initialValues: { name: 'Jo' } })).toBe(true);
  expect(initialValidation({ initialValues: {} })).toBe(true);
});
