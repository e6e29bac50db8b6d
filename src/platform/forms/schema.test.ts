import { validateYupSchema, yupToFormErrors } from 'formik';
import { type FieldRules, fieldsOf, isRequired, schema, textRules } from '@/platform/forms';

/** Returns the errors that a form shows under its fields. */
async function errorsOf(fields: Record<string, FieldRules>, values: Record<string, unknown>) {
  try {
    await validateYupSchema(values, schema(fields));
    return {};
  } catch (error) {
    return yupToFormErrors(error);
  }
}

const path = '$' + '{path}';
const zip = textRules().matches(/^\d{5}$/, `${path} is invalid`);
const phone = textRules()
  .matches(/^[\d ]+$/, 'digits only')
  .min(6, 'too short')
  .max(8, 'too long');
const cardNumber = textRules().test('card', 'no card', (number) => number === '4111');
const code = textRules().when('cardType', (type, rules) =>
  rules.matches(type === 'amex' ? /^\d{4}$/ : /^\d{3}$/, 'bad'),
);

test.each<[string, FieldRules, string | undefined, string | undefined]>([
  ['an empty field passes a pattern', zip, '', undefined],
  ['a missing value is an empty field', zip, undefined, undefined],
  ['without a label, the message has the name of the field', zip, '123', 'field is invalid'],
  ['special characters in a label stay unchanged', zip.label('$& ZIP'), '123', '$& ZIP is invalid'],
  ['the first rule that fails gives the message', phone, 'a', 'digits only'],
  ['the second rule gives the message if the first one passes', phone, '12', 'too short'],
  ['the last rule gives the message if all others pass', phone, '123456789', 'too long'],
  ['required with its own message', zip.required('Enter it'), '', 'Enter it'],
  ['required without a message', zip.label('ZIP').required(), '', 'ZIP is a required field'],
  ['a later required replaces an earlier one', textRules().required().required('Enter it'), '', 'Enter it'],
  ['notRequired removes required', textRules().required().notRequired(), '', undefined],
  ['custom tests also check an empty field, before a later required', cardNumber.required('Enter it'), '', 'no card'],
  ['trimming also applies to earlier rules', zip.trim(), ' 12345 ', undefined],
  ['a trimmed text of spaces is empty', textRules().trim().required('Enter it'), '  ', 'Enter it'],
  ['an address without a domain is no e-mail address', textRules().email('no e-mail'), 'jane@example', 'no e-mail'],
  ['an e-mail address', textRules().email('no e-mail'), 'jane.doe@mail.example.com', undefined],
  ['a global pattern gives the same result every time', textRules().matches(/a/g, 'no a'), 'a', undefined],
])('%s', async (_name, chain, value, message) => {
  for (const _again of [1, 2])
    expect(await errorsOf({ field: chain }, { field: value })).toEqual(message ? { field: message } : {});
});

test('the rules of a field can depend on the value of another field', async () => {
  expect(await errorsOf({ code }, { code: '1234', cardType: 'amex' })).toEqual({});
  expect(await errorsOf({ code }, { code: '1234', cardType: 'visa' })).toEqual({ code: 'bad' });
  expect(isRequired(textRules().when('cardType', (_type, rules) => rules.required()))).toBe(false);
});

test('every invalid field has its own message, and extending shared rules does not change the shared ones', async () => {
  const fields = { zip: zip.required('Enter it'), phone, free: zip };
  expect(await errorsOf(fields, { zip: '', phone: '1', free: '' })).toEqual({ zip: 'Enter it', phone: 'too short' });
  expect(Object.entries(fieldsOf(schema(fields))).map(([name, chain]) => [name, isRequired(chain)])).toEqual([
    ['zip', true],
    ['phone', false],
    ['free', false],
  ]);
});
