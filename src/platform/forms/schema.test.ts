import { validateYupSchema, yupToFormErrors } from 'formik';
import { type Chain, fieldsOf, isRequired, schema, text } from '@/platform/forms';

/** What a form shows under its fields. */
async function errorsOf(fields: Record<string, Chain>, values: Record<string, unknown>) {
  try {
    await validateYupSchema(values, schema(fields));
    return {};
  } catch (error) {
    return yupToFormErrors(error);
  }
}

const path = '$' + '{path}';
const zip = text().matches(/^\d{5}$/, `${path} is invalid`);
const phone = text()
  .matches(/^[\d ]+$/, 'digits only')
  .min(6, 'too short')
  .max(8, 'too long');
const cardNumber = text().test('card', 'no card', (number) => number === '4111');
const code = text().when('cardType', (type, rules) => rules.matches(type === 'amex' ? /^\d{4}$/ : /^\d{3}$/, 'bad'));

test.each<[string, Chain, string | undefined, string | undefined]>([
  ['a pattern lets an empty field pass', zip, '', undefined],
  ['a missing value is an empty field', zip, undefined, undefined],
  ['without a label the name of the field stands in', zip, '123', 'field is invalid'],
  ['a label is taken as it is', zip.label('$& ZIP'), '123', '$& ZIP is invalid'],
  ['the first rule that fails speaks', phone, 'a', 'digits only'],
  ['then the next one', phone, '12', 'too short'],
  ['and the last one', phone, '123456789', 'too long'],
  ['required with its own words', zip.required('Enter it'), '', 'Enter it'],
  ['required without a message', zip.label('ZIP').required(), '', 'ZIP is a required field'],
  ['the last required counts', text().required().required('Enter it'), '', 'Enter it'],
  ['required can be taken back', text().required().notRequired(), '', undefined],
  ['own tests also judge an empty field, before a later required', cardNumber.required('Enter it'), '', 'no card'],
  ['trimming helps rules that stand before it', zip.trim(), ' 12345 ', undefined],
  ['nothing but spaces is empty once trimmed', text().trim().required('Enter it'), '  ', 'Enter it'],
  ['an address without a domain is no e-mail address', text().email('no e-mail'), 'jane@example', 'no e-mail'],
  ['an e-mail address', text().email('no e-mail'), 'jane.doe@mail.example.com', undefined],
  ['a pattern that searches on from its last match', text().matches(/a/g, 'no a'), 'a', undefined],
])('%s', async (_name, chain, value, message) => {
  for (const _again of [1, 2])
    expect(await errorsOf({ field: chain }, { field: value })).toEqual(message ? { field: message } : {});
});

test('another field can choose the rules', async () => {
  expect(await errorsOf({ code }, { code: '1234', cardType: 'amex' })).toEqual({});
  expect(await errorsOf({ code }, { code: '1234', cardType: 'visa' })).toEqual({ code: 'bad' });
  expect(isRequired(text().when('cardType', (_type, rules) => rules.required()))).toBe(false);
});

test('every wrong field has its message, and a preset stays as it was', async () => {
  const fields = { zip: zip.required('Enter it'), phone, free: zip };
  expect(await errorsOf(fields, { zip: '', phone: '1', free: '' })).toEqual({ zip: 'Enter it', phone: 'too short' });
  expect(Object.entries(fieldsOf(schema(fields))).map(([name, chain]) => [name, isRequired(chain)])).toEqual([
    ['zip', true],
    ['phone', false],
    ['free', false],
  ]);
});
