import { tr, trKeys } from '@/i18n';
import { createFieldSchema, type Field, getFieldLabel, groupIntoLines } from './fields';

const { Form } = trKeys;
const fields: Field[] = [
  { name: 'firstName', label: Form.FIRST_NAME, preset: 'firstName', rule: ({ noNumbers }) => noNumbers.required() },
  { name: 'line2', label: [Form.APARTMENT, Form.COMPANY], preset: 'address2' },
  { name: 'town', label: Form.CITY, preset: 'city', isHalf: true },
  { name: 'postalCode', label: Form.POSTAL_CODE, preset: 'zip', isHalf: true },
  { name: 'email', label: Form.EMAIL, preset: 'email', isHalf: true },
];

test('required fields have a star, and error messages contain the label', async () => {
  const name = tr.string(Form.FIRST_NAME);
  expect(fields.slice(0, 2).map((field) => getFieldLabel(field, tr))).toEqual([`${name}*`, 'Apartment/Company']);
  await expect(createFieldSchema(fields, tr).validate({})).rejects.toMatchObject({
    inner: [{ path: 'firstName', message: `${name} is a required field` }],
  });
});

test('a double label is shortened if both words have the same translation', () => {
  const town: Field = { name: 'town', label: [Form.TOWN, Form.CITY], preset: 'city' };
  expect(getFieldLabel(town, tr)).toBe('Town/City');
  tr.setLocale('fr-CA');
  expect(getFieldLabel(town, tr)).toBe('Ville');
  tr.setLocale('en');
});

test('two half-width fields share a line', () => {
  const lines = groupIntoLines(fields).map((line) => line.map(({ name }) => name));
  expect(lines).toEqual([['firstName'], ['line2'], ['town', 'postalCode'], ['email']]);
});
