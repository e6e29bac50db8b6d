import { findRegion } from '@/commerce/regions';
import { edition } from '@/env';
import type { Texts } from '@/i18n';
import { textRules } from '@/platform/forms';
import type { Country } from '@/records/address';
import type { AddressValues } from './addressValues';
import { createFieldSchema, type Field } from './fields';

const placeFields = ['town', 'postalCode', 'region'];

/** Always false in Europe: its form has no state, so an American address would keep its old one after a move. */
const hasStateOf = (country: Country | undefined, { region }: AddressValues) =>
  Boolean(edition().isRegionRequired && country && region && findRegion(country.isocode, region.isocode));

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
 * The form has no field for the country, and `values` contain the country of this shop. `original` is the address before
 * the change, which may be in another country. The state decides, because it belongs to only one country. In Europe,
 * which has no states, the address keeps its country until the shopper enters both another town and another postal
 * code. If only one of these two is different, the shopper has corrected a typing error and not moved.
 */
export function keepInCountry(values: AddressValues, original: AddressValues = {}): AddressValues {
  const { country } = original;
  if (!country || country.isocode === values.country?.isocode) return values;
  if (hasStateOf(values.country, values)) return values;
  const isSame = (name: 'town' | 'postalCode') => simplify(values[name]) === simplify(original[name]);
  if (hasStateOf(country, values) || isSame('town') || isSame('postalCode')) return { ...values, country };
  // The old region does not exist in the new country.
  return { ...values, region: undefined };
}

/**
 * Returns the rules of the address form. An address that stays in another country is checked by the rules of that
 * country. The app only knows the postal codes of countries with states, so elsewhere the place only needs to be filled
 * in.
 */
export const createAddressSchema = (
  getFields: (country: string) => readonly Field[],
  tr: Texts,
  original?: AddressValues,
) => ({
  validate(values: AddressValues) {
    const address = keepInCountry(values, original);
    const fields = getFields(address.country?.isocode ?? '');
    if (address.country === values.country || hasStateOf(address.country, address))
      return createFieldSchema(fields, tr).validate(address);
    const fieldsAbroad = fields.map((field) =>
      placeFields.includes(field.name) ? { ...field, rule: () => textRules().required() } : field,
    );
    return createFieldSchema(fieldsAbroad, tr).validate(address);
  },
});
