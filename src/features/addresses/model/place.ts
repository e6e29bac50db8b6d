import type { Texts } from '@/i18n';
import { textRules } from '@/platform/forms';
import type { AddressValues } from './addressValues';
import { createFieldSchema, type Field } from './fields';

const placeFields = ['town', 'postalCode', 'region'];

/**
 * Returns the same text for all ways to write a town or a postal code: "Zürich" and "ZURICH", "ls14ap" and "LS1 4AP",
 * "CH-8001" and "8001".
 */
const simplify = (text = '') =>
  text
    .normalize('NFD')
    .toLowerCase()
    .replace(/[^\p{L}\d]/gu, '')
    .replace(/^[a-z]{1,2}(?=\d{4,5}$)/, '');

/**
 * The form has no field for the country, and `values` contain the country of this shop. If `original` is in another
 * country, the address keeps that country until the shopper enters another state, or both another town and another
 * postal code. If only one of these two is different, the shopper has corrected a typing error and not moved.
 */
export function keepInCountry(values: AddressValues, original: AddressValues = {}): AddressValues {
  const { country, region } = original;
  if (!country || country.isocode === values.country?.isocode) return values;
  if (values.region?.isocode !== region?.isocode) return values;
  const isSame = (name: 'town' | 'postalCode') => simplify(values[name]) === simplify(original[name]);
  if (isSame('town') || isSame('postalCode')) return { ...values, country };
  // The old state does not exist in the new country.
  return { ...values, region: undefined };
}

/**
 * Returns the rules of the address form. In another country, there are other states and postal codes, so an address that
 * stays there only needs to have them.
 */
export function createAddressSchema(fields: readonly Field[], tr: Texts, original?: AddressValues) {
  const schema = createFieldSchema(fields, tr);
  return {
    ...schema,
    validate(values: AddressValues) {
      const address = keepInCountry(values, original);
      if (address.country === values.country) return schema.validate(address);
      const fieldsAbroad = fields.map((field) =>
        placeFields.includes(field.name) ? { ...field, rule: () => textRules().required() } : field,
      );
      return createFieldSchema(fieldsAbroad, tr).validate(address);
    },
  };
}
