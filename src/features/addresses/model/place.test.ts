import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import type { ValidationError } from '@/platform/forms';
import { type AddressValues, isAddressUnchanged } from './addressValues';
import { createAmericanTownFields } from './americanTownFields';
import { createAddressSchema, keepInCountry } from './place';

const shopCountry = { isocode: 'US' };
const ontario = { isocode: 'CA-ON', name: 'Ontario' };
const texas = { isocode: 'US-TX', name: 'Texas' };
const original = { town: 'Torronto', postalCode: 'M5V 1Z4', region: ontario, country: { isocode: 'CA' } };
const getFields = (country: string) => createAmericanTownFields(country, { postalCode: '', town: '', region: '' });

test.each<[string, AddressValues, string, string[]]>([
  ['the town is corrected', { town: 'Toronto' }, 'CA', []],
  ['the postal code is corrected', { postalCode: 'M5V 1Z5' }, 'CA', []],
  ['the postal code is deleted', { postalCode: '' }, 'CA', ['postalCode']],
  ['both are written differently', { town: 'TORRONTO', postalCode: 'm5v1z4' }, 'CA', []],
  ['the parcel goes to another town in the same state', { town: 'Ottawa', postalCode: 'K1A 0B1' }, 'CA', []],
  [
    'the parcel goes to another state of Canada',
    { town: 'Montréal', postalCode: 'H2Y 1Z5', region: { isocode: 'CA-QC' } },
    'CA',
    [],
  ],
  ['everything is new', { town: 'Austin', postalCode: '78701', region: texas }, 'US', []],
  ['the state is new', { region: texas }, 'US', ['postalCode']],
  ['the state is still the old one', { town: 'Austin', postalCode: '78701' }, 'CA', ['postalCode']],
])('a Canadian address in the shop of the United States: %s', async (_what, changes, country, invalidFields) => {
  const values = { ...original, country: shopCountry, ...changes };
  expect(keepInCountry(values, original).country?.isocode).toBe(country);
  const problems = await createAddressSchema(getFields, tr, original)
    .validate(values)
    .then(
      () => [],
      ({ inner }: ValidationError) => inner.map(({ path }) => path),
    );
  expect(problems).toEqual(invalidFields);
});

test('a town and a postal code that are only written differently are not new', () => {
  const swiss = { town: 'Zürich', postalCode: 'CH-8001', country: { isocode: 'CH' } };
  const values = { country: { isocode: 'AT' }, line1: 'Seeweg 2' };
  expect(keepInCountry({ ...values, town: 'Zurich', postalCode: '8001' }, swiss).country?.isocode).toBe('CH');
  expect(keepInCountry({ ...values, town: 'Zug', postalCode: '6300' }, swiss).country?.isocode).toBe('AT');
});

test('an American address that moves to Leeds becomes British, although the European form has no state', () => {
  enterEnvironment('vke_local');
  const austin = { town: 'Austin', postalCode: '78701', region: texas, country: shopCountry };
  const leeds = { ...austin, town: 'Leeds', postalCode: 'LS1 4AP', country: { isocode: 'GB' } };
  const address = keepInCountry(leeds, austin);
  enterEnvironment('vka_local');
  expect(address).toEqual({ ...leeds, region: undefined });
});

test('a British address in the shop of the United States keeps its postal code', async () => {
  const london = { town: 'London', postalCode: 'N1 9GU', region: { isocode: 'GB-LND' }, country: { isocode: 'GB' } };
  const schema = createAddressSchema(getFields, tr, london);
  await expect(schema.validate({ ...london, country: shopCountry })).resolves.toBeDefined();
});

test('an address in Texas that was saved as Canadian is corrected, even if the shopper changes nothing', () => {
  const saved = { id: '1', town: 'Austin', postalCode: '78701', region: texas, country: { isocode: 'CA' } };
  const values = keepInCountry({ ...saved, country: shopCountry }, saved);
  expect(values.country).toEqual(shopCountry);
  expect(isAddressUnchanged(getFields('US'), values, saved)).toBe(false);
  expect(isAddressUnchanged(getFields('US'), values, { ...saved, country: shopCountry })).toBe(true);
});
