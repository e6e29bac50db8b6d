import type { Address, AddressCheck, CountryRegions } from '../../src/records/address.ts';
import { type CountryCode, countries, countryOf, countryRecord } from '../countries.ts';
import { type Handler, refusal } from '../http/call.ts';
import { isRecord, requireFields } from '../http/fields.ts';
import { parseAddress } from './address.ts';
import { findRegion, regionsOf } from './regions.ts';
import { requireAppHeaders, requireToken } from './session.ts';

const readCountry: Handler = (call): CountryRegions => {
  requireAppHeaders(call);
  const code = (call.params.country ?? '').toUpperCase();
  if (!Object.hasOwn(countries, code)) throw refusal('UnknownIdentifierError', `There is no country ${code}`);
  const country = countryOf(`vell${code}`);
  return { ...countryRecord(country), regions: regionsOf(country) };
};

export const countryRoutes = { 'GET /countries/:country': readCountry };

const streetTypes: Record<string, string> = {
  ave: 'Avenue',
  blvd: 'Boulevard',
  dr: 'Drive',
  ln: 'Lane',
  pl: 'Place',
  rd: 'Road',
  st: 'Street',
};

const expandStreetType = (line: string): string =>
  line
    .trim()
    .split(/\s+/)
    .map((word) => streetTypes[word.toLowerCase().replace(/\.$/, '')] ?? word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ');

/**
 * Accepts a street that begins with a house number. If the street has an abbreviation such as "St", recommends the full
 * name instead.
 */
const checkAddress: Handler = (call): AddressCheck => {
  requireToken(call);
  const { body } = call;
  requireFields(body, ['line1', 'town', 'postalCode', 'country']);
  if (body.region !== undefined && !isRecord(body.region)) throw refusal('ValidationError', 'The region is no record');
  const line1 = String(body.line1);
  const line2 = String(body.line2 ?? '');
  const commercial = /\b(suite|floor|ste)\b/i.test(line2);
  if (!/^\d+\S*\s+\S/.test(line1.trim())) return { avsVerified: false, commercial };
  const standard = expandStreetType(line1);
  if (standard.toLowerCase() === line1.trim().toLowerCase()) return { avsVerified: true, commercial };
  const region = String(isRecord(body.region) ? (body.region.isocodeShort ?? '') : '');
  const address = { line1: standard, line2, town: String(body.town), postalCode: String(body.postalCode) };
  return {
    avsVerified: false,
    commercial,
    recommendedAddresses: [{ address: { ...address, region: region.replace(/^..-/, '') } }],
  };
};

export const streetRoutes = { 'POST /street-address': checkAddress };

/** Suggestions for the address field. Each id begins with the country. */
const exampleAddresses = [
  { id: 'US|1', line1: '2140 Larkspur Street', town: 'San Francisco', postalCode: '94110', region: 'CA' },
  { id: 'US|2', line1: '2155 Larkspur Street', town: 'San Francisco', postalCode: '94110', region: 'CA' },
  { id: 'US|3', line1: '77 Harbor Avenue', town: 'Portland', postalCode: '97201', region: 'OR' },
  { id: 'US|4', line1: '500 Congress Avenue', town: 'Austin', postalCode: '78701', region: 'TX' },
  { id: 'US|5', line1: '1 Broadway', town: 'New York', postalCode: '10004', region: 'NY' },
  { id: 'US|6', line1: '815 Market Street', town: 'San Francisco', postalCode: '94103', region: 'CA' },
  { id: 'CA|1', line1: '200 Queen Street West', town: 'Toronto', postalCode: 'M5V 1Z4', region: 'ON' },
  { id: 'CA|2', line1: '35 Rue Saint-Paul', town: 'Montreal', postalCode: 'H2Y 1Z5', region: 'QC' },
  { id: 'GB|1', line1: '10 Carnaby Row', town: 'London', postalCode: 'W1F 9PS', region: '' },
  { id: 'DE|1', line1: 'Lindenstraße 12', town: 'Berlin', postalCode: '10969', region: '' },
] as const;
type ExampleAddress = (typeof exampleAddresses)[number];

const countryOfAddress = ({ id }: ExampleAddress): CountryCode => countryOf(`vell${id}`);

/** An example address, for a shopper whose address is unknown. */
export function exampleAddressIn(country: CountryCode): Omit<Address, 'id'> {
  const { line1, town, postalCode, region } =
    exampleAddresses.find((place) => countryOfAddress(place) === country) ?? exampleAddresses[0];
  return parseAddress({ line1, town, postalCode, region, country: { isocode: country } }, undefined);
}

const suggestAddresses: Handler = ({ query }) => {
  const text = (query.get('Text') ?? '').trim().toLowerCase();
  const countryCodes = (query.get('Countries') ?? '').toUpperCase().split(/[,|]/).filter(Boolean);
  const isInCountries = (place: ExampleAddress) => {
    const { isocode, isocode3 } = countryRecord(countryOfAddress(place));
    return !countryCodes.length || countryCodes.includes(isocode) || countryCodes.includes(isocode3);
  };
  const matches = text
    ? exampleAddresses.filter(
        (place) => isInCountries(place) && `${place.line1}, ${place.town}`.toLowerCase().includes(text),
      )
    : [];
  return {
    Items: matches.slice(0, Number(query.get('Limit')) || 5).map(({ id, line1, town, postalCode }) => ({
      Id: id,
      Type: 'Address',
      Text: line1,
      Description: `${town}, ${postalCode}`,
    })),
  };
};

const readSuggestedAddress: Handler = ({ query }) => ({
  Items: exampleAddresses
    .filter(({ id }) => id === query.get('Id'))
    .map((place) => ({
      Line1: place.line1,
      City: place.town,
      PostalCode: place.postalCode,
      CountryName: countryRecord(countryOfAddress(place)).name,
      ProvinceCode: place.region,
    })),
});

/** Finds the town and state of a US ZIP code, or the ZIP code of a town or state. */
const lookUpZip: Handler = ({ query }) => {
  const criteria = ['zipcode', 'city', 'state'].map((name) => (query.get(name) ?? '').toLowerCase());
  const [zipcode, city, state] = criteria;
  const americanAddresses = exampleAddresses.filter((place) => countryOfAddress(place) === 'US');
  const matches = americanAddresses.filter(
    (place) =>
      (!zipcode || place.postalCode === zipcode) &&
      (!city || place.town.toLowerCase() === city) &&
      (!state || findRegion('US', state.toUpperCase())?.isocodeShort === place.region),
  );
  if (!matches.length || !criteria.some(Boolean))
    return [{ input_index: 0, status: 'invalid_zipcode', reason: 'Invalid ZIP Code.' }];
  return [
    {
      input_index: 0,
      city_states: matches.map(({ town, region }) => ({
        city: town,
        state_abbreviation: region,
        state: findRegion('US', region)?.name,
        mailable_city: true,
      })),
      zipcodes: matches.map(({ postalCode, town, region }) => ({
        zipcode: postalCode,
        zipcode_type: 'S',
        default_city: town,
        state_abbreviation: region,
      })),
    },
  ];
};

export const addressSiteRoutes = {
  'GET /Capture/Interactive/Find/v1.1/json3.ws': suggestAddresses,
  'GET /Capture/Interactive/Retrieve/v1/json3.ws': readSuggestedAddress,
  'GET /lookup': lookUpZip,
};
