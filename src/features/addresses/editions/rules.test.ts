import { countryArray } from '@/core/countries';
import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import type { ValidationError } from '@/platform/forms';
import { createReduxStore } from '@/store';
import { pinCodeActionCreators } from '@/store/slices/india';
import { createFieldSchema } from '../model/fields';
import { addressEdition } from '.';

type Values = Record<string, unknown>;

const enterEdition = (edition: string) => enterEnvironment(`${edition}_local`);

/** Returns the error messages of the form, by field. */
async function getErrorMessages(country: string, values: Values) {
  const rules = createFieldSchema(addressEdition().fields(country), tr);
  const refusal = await rules.validate(values).catch((error: ValidationError) => error.inner);
  return Array.isArray(refusal) ? Object.fromEntries(refusal.map(({ path, message }) => [path, message])) : {};
}

const person = { firstName: 'Ann', lastName: 'Lee', phone: '020 7946 0958', email: 'ann@example.com' };
const state = { isocode: 'US-TX' };

/** A valid address for each country that the shops deliver to. */
const validAddresses: Record<string, Values> = {
  US: {
    firstName: 'Siobhán',
    lastName: "O'Brien",
    line1: "5/2 St. Mary's Rd. #4",
    line2: "'Iolani Building",
    town: 'Austin',
    postalCode: '78701-1234',
  },
  CA: { firstName: 'Zoë', lastName: 'Nguyễn', line1: "35, rue de l'Église", town: 'Montréal', postalCode: 'h2y 1z5' },
  AT: { lastName: 'Größ', line1: 'Straße des 3. Juli 4/2/11', town: 'Wörgl', postalCode: '6300' },
  BE: { lastName: "D'Hondt", line1: 'Place d’Armes 1 b', town: 'Liège', postalCode: '4000' },
  CH: { lastName: 'Müller-Rey', line1: 'Chemin de l’Étang 72', town: 'Genève', postalCode: '1219' },
  CZ: { lastName: 'Dvořák', line1: 'Na Příkopě 33', town: 'Ústí nad Labem', postalCode: '400 01' },
  DE: { lastName: 'Weiß', line1: 'Packstation 145', town: 'Köln', postalCode: '50667' },
  DK: { lastName: 'Ærø', line1: 'Østergade 5, 2. th.', town: 'Ø', postalCode: '1100' },
  ES: { lastName: 'Nuñez', line1: 'C/ Ñandú, 5, 2º', town: 'A Coruña', postalCode: '15001' },
  FI: { lastName: 'Öhman', line1: 'Mannerheimintie 5 A 2', town: 'Äänekoski', postalCode: '44100' },
  FR: { lastName: 'L’Hôte', line1: "12 bis, avenue de l'Œuvre", town: 'Y', postalCode: '80190' },
  GB: { lastName: "O'Neil", line1: 'Flat 2, 5 St. Mary’s Rd.', town: 'London', postalCode: 'W1F 9PS' },
  IE: { lastName: 'Ó Súilleabháin', line1: 'The Old Mill', town: 'Dún Laoghaire', postalCode: 'A96 X6D3' },
  IT: { lastName: 'Dell’Acqua', line1: 'Piazza dell’Unità 1', town: 'Forlì', postalCode: '47121' },
  NL: { lastName: "van 't Hoff", line1: '’s-Gravenweg 5', town: "'s-Hertogenbosch", postalCode: '5211 AB' },
  NO: { lastName: 'Ås', line1: 'Postboks 5', town: 'Å', postalCode: '8392' },
  PL: { firstName: 'Łukasz', lastName: 'Żak', line1: 'ul. Łąkowa 5/2', town: 'Łódź', postalCode: '90-001' },
  SE: { lastName: 'Åberg', line1: 'Ågatan 5', town: 'Örebro', postalCode: '702 10' },
  IN: {
    lastName: "D'Souza",
    line1: '5/2, M.G. Rd.',
    line2: 'B Wing',
    town: 'Panaji',
    postalCode: '560001',
    phone: '9876543210',
    addressName: 'Home',
  },
};

beforeAll(() => {
  // Only the Redux store of India has a slice for pin codes.
  enterEdition('merak');
  const store = createReduxStore();
  pinCodeActionCreators.checkPinCodeEligibility.done(store.dispatch, {
    checkedPinCode: '560001',
    delivery_codes: [{ postal_code: { id: '560001', state_code: 'KA', country_code: 'IN' } }],
  });
});

test.each(
  countryArray.filter(({ isoCode }) => isoCode !== 'JP').map(({ isoCode, region }) => [isoCode, region] as const),
)('a valid address in %s is accepted', async (country, edition) => {
  enterEdition(edition);
  expect(validAddresses[country]).toBeDefined();
  expect(await getErrorMessages(country, { ...person, region: state, ...validAddresses[country] })).toEqual({});
});

const sharedValues = { ...person, region: state };

test.each<[string, string, Values, Values]>([
  ['vka', 'US', { line1: 'PO Box 12', town: 'APO', postalCode: '09012', region: { isocode: 'US-AE' } }, {}],
  ['vka', 'US', { line1: '1 Main St! @2' }, { line1: 'Special characters are not allowed' }],
  ['vka', 'US', { postalCode: '7870' }, { postalCode: 'ZIP is invalid' }],
  ['vka', 'CA', { postalCode: '78701' }, { postalCode: 'ZIP is invalid' }],
  ['vka', 'US', { firstName: 'A' }, { firstName: 'First name must have more than 1 letter' }],
  ['vka', 'US', { lastName: 'Lee 2' }, { lastName: 'This field may not include any numbers.' }],
  ['vka', 'US', { phone: '555-1234' }, { phone: 'Please enter a valid phone number' }],
  [
    'vka',
    'US',
    { town: '  ', region: undefined },
    { town: 'City is a required field', region: 'State is a required field' },
  ],
  ['vke', 'BE', { postalCode: '4000 A' }, { postalCode: 'Please enter a valid postcode.' }],
  ['vke', 'GB', { lastName: 'Featherstonehaugh-Cholmondeley-Smythe' }, { lastName: '30 characters maximum.' }],
  ['vke', 'GB', { postalCode: '12345678901' }, { postalCode: '10 characters maximum.' }],
  [
    'vke',
    'GB',
    { phone: '12345', email: 'ann@' },
    { phone: 'Minimum length is 6 characters', email: 'Please enter a valid email address.' },
  ],
  ['vke', 'GB', { email: '', line1: ' ' }, { line1: 'Address is a required field' }],
  ['merak', 'IN', { postalCode: '56000' }, { postalCode: 'Please enter a valid pin code.' }],
  ['merak', 'IN', { postalCode: '560002' }, { postalCode: 'Please check your Internet connection and try again.' }],
  ['merak', 'IN', { phone: '5876543210' }, { phone: 'Please enter a valid phone number' }],
  ['merak', 'IN', { addressName: "Mum's #2" }, { addressName: 'Special characters are not allowed' }],
])('%s, %s: the form shows the right error messages for %j', async (edition, country, values, messages) => {
  enterEdition(edition);
  expect(await getErrorMessages(country, { ...sharedValues, ...validAddresses[country], ...values })).toEqual(messages);
});

test.each([
  ['vka', 'US', 'phone', '+1 (415) 555-1234', '+14155551234'],
  ['vka', 'US', 'phone', '(415) 555-1234', '(415) 555-1234'],
  ['vke', 'DE', 'phone', '+49 (0)30/123-456', '+49 30 123 456'],
  ['vke', 'DE', 'phone', '0049 (0) 621 123456', '0049 621 123456'],
  ['vke', 'DE', 'phone', '030 123456–78', '030 123456 78'],
  ['merak', 'IN', 'phone', '+91 98765 43210', '9876543210'],
  ['merak', 'IN', 'phone', '098765 43210', '9876543210'],
  ['merak', 'IN', 'line1', "#12(rear), St. Mark's Road", ' 12 rear , St. Marks Road'],
  ['vka', 'US', 'postalCode', '787011234', '78701-1234'],
  ['vka', 'US', 'postalCode', '78701–1234', '78701-1234'],
  ['vke', 'AT', 'postalCode', 'A-1010', '1010'],
  ['vke', 'CH', 'postalCode', 'CH 8001', '8001'],
  ['vke', 'IT', 'postalCode', 'I-47121', '47121'],
  ['vke', 'GB', 'postalCode', 'E1 6AN', 'E1 6AN'],
])(
  '%s, %s: the %s is often typed or filled in as %s, and is saved as %s',
  async (edition, country, name, typedValue, savedValue) => {
    enterEdition(edition);
    const field = addressEdition()
      .fields(country)
      .find((candidate) => candidate.name === name);
    expect(field?.normalise?.(typedValue)).toBe(savedValue);
    expect(
      await getErrorMessages(country, { ...sharedValues, ...validAddresses[country], [name]: savedValue }),
    ).toEqual({});
  },
);
