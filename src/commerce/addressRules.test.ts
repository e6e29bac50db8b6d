import { enterEnvironment } from '@/env/testing';
import {
  addressNameRegex,
  canShipTo,
  getPhoneNumberRegex,
  getPinCodeRegex,
  INDIAN_NAME_REGEX,
  isRejectedPostalCode,
  isValidAddress,
  rupayRegex,
  SPECIAL_CHARACTER_REGEX,
} from './addressRules';
import { completeSuggestedAddresses } from './addressVerification';
import { findRegion, findStateCode, stateArray } from './regions';

const homeAddress = { firstName: 'Ann', lastName: 'Lee', line1: '1 Main St' };

test.each([
  ['a plain address', homeAddress, 'vka vke merak'],
  ['the curved apostrophe that phones type', { ...homeAddress, lastName: 'O’Brien' }, 'vka vke merak'],
  ['a dot for a missing name', { ...homeAddress, lastName: '.' }, 'vka vke merak'],
  ['a number sign', { ...homeAddress, line2: 'Apt #4 (rear)' }, 'vka vke'],
  ['letters that English does not have', { firstName: 'Łukasz', lastName: 'Nguyễn', line1: 'ulica Łąkowa 3' }, 'vke'],
  ['a sign that does not occur in streets', { ...homeAddress, line1: '1 Main St!' }, 'vke'],
  ['no name', { firstName: '', line1: 'x'.repeat(65) }, 'vka vke merak'],
  ['a long line', { line1: 'x'.repeat(66) }, 'vka vke'],
  ['a number as name', { ...homeAddress, lastName: '007' }, 'vke'],
  ['no address', undefined, ''],
])('%s is valid in these editions: %s', (_, address, editions) => {
  const isValidIn = (edition: string) => {
    enterEnvironment(`${edition}_local`);
    return isValidAddress(address);
  };
  expect(['vka', 'vke', 'merak'].filter(isValidIn).join(' ')).toBe(editions);
});

test.each([
  ['vka', 'US', ['US', 'us', 'PR', undefined], ['CA', 'GB']],
  ['vka', 'CA', ['CA', 'ca'], ['US']],
  ['vke', 'GB', ['GB', 'JE'], ['DE']],
  ['vke', 'BE', ['BE', 'LU'], ['NL', 'nl']],
  ['merak', 'in', ['IN', 'in'], ['US']],
])('in the %s edition, the shop of %s sends parcels to %j and not to %j', (edition, isocode, reached, others) => {
  enterEnvironment(`${edition}_local`);
  const shop = { country: { isocode, isocode3: '', name: '' } };
  const isReached = (code?: string) => canShipTo({ country: code ? { isocode: code } : undefined }, shop);
  expect([...reached, ...others].filter(isReached)).toEqual(reached);
});

const toPattern = (text = '$^') => new RegExp(text);

test.each<[string, RegExp, string[], string[]]>([
  [
    'line in India',
    SPECIAL_CHARACTER_REGEX,
    ['', '12/4, M.G. Rd.', 'Zürich', 'a\\b[c]^'],
    ['a!', '{x}', '×', '#12', "St. Mary's"],
  ],
  ['name in India', INDIAN_NAME_REGEX, ['', 'Asha Rao', "José D'Souza", '.'], ['Asha 2', 'Rao!']],
  ['name of an address', addressNameRegex, ['H', 'Büro (2.)'], ['', 'Home #2', 'Mum’s', 'a/b', 'a^b']],
  ['RuPay card', rupayRegex, ['6000000000000000', '6521000000000000'], ['6011000000000000', '652100000000000']],
  ['Indian phone', toPattern(getPhoneNumberRegex('IN')), ['9876543210'], ['5876543210', '98765432101']],
  ['Indian PIN code', toPattern(getPinCodeRegex('IN')), ['560001'], ['060001', '5600011']],
])('the pattern for "%s" only accepts valid texts', (_, rule, accepted, refused) => {
  expect([...accepted, ...refused].filter((text) => rule.test(text))).toEqual(accepted);
});

test('a postal code is rejected if the list contains it or a matching pattern, and invalid patterns are ignored', () => {
  const rejected = ['^75', '99', '^(', '12345'];
  expect(['75001', '99001', '99', '12345', '('].map((code) => isRejectedPostalCode(rejected, code))).toEqual([
    true,
    false,
    true,
    true,
    false,
  ]);
  expect(isRejectedPostalCode(undefined, '75001')).toBe(false);
});

test('a state is found only in the given country', () => {
  expect(stateArray).toHaveLength(104);
  expect(findRegion('US', 'AP')?.name).toBe('Armed Forces Pacific');
  const isoCodes = ['AP', 'IN-AP', 'Andhra Pradesh'].map((state) => findRegion('IN', state)?.isocode);
  expect(isoCodes).toEqual(['IN-AP', 'IN-AP', 'IN-AP']);
  expect(findRegion('IN', 'TG')).toEqual({
    isocode: 'IN-TG',
    isocodeShort: 'TG',
    name: 'Telangana',
    country: 'IN',
    deliveryCode: 'TS',
  });
  expect(findRegion('CA', 'TX')).toBeUndefined();
});

test.each(['Newfoundland', 'Newfoundland and Labrador', 'Terre-Neuve-et-Labrador'])(
  'Newfoundland is recognised if the phone calls it "%s"',
  (written) => expect(findStateCode('CA', written)).toBe('NL'),
);

test('a suggested address can be saved in place of the entered one', () => {
  const entered = { id: '7', ...homeAddress, phone: '555', email: 'ann@example.com', country: { isocode: 'US' } };
  const suggestion = { line1: '1 Main Street', line2: '', town: 'Austin', postalCode: '78701', region: 'TX' };
  const check = { avsVerified: false, commercial: true, recommendedAddresses: [{ address: suggestion }] };
  expect(completeSuggestedAddresses(check, entered)).toEqual({
    ...check,
    recommendedAddresses: [
      {
        address: {
          ...entered,
          ...suggestion,
          region: { isocode: 'US-TX', isocodeShort: 'TX' },
          saved: true,
          avsVerified: false,
        },
      },
    ],
  });
  const house = { ...check, recommendedAddresses: [{ address: { ...suggestion, line2: undefined } }] };
  expect(completeSuggestedAddresses(house, entered).recommendedAddresses?.[0]?.address.line2).toBe('');
  const flatIn = (line1: string, line2: string) => {
    const street = { ...check, recommendedAddresses: [{ address: { ...suggestion, line1 } }] };
    return completeSuggestedAddresses(street, { ...entered, line2 }).recommendedAddresses?.[0]?.address.line2;
  };
  // The suggestion has no flat, so the entered flat must be kept. Otherwise, the parcel could not be delivered.
  expect(flatIn('1 Main Street', 'Apt 5')).toBe('Apt 5');
  expect(flatIn('15 Main Street', '5')).toBe('5');
  expect(flatIn('1 Main Street APT 5', 'Apt 5')).toBe('');
  // In places without street names, suggestions have no `line1`. The app must still offer them.
  const place = { ...check, recommendedAddresses: [{ address: { ...suggestion, line1: undefined as never } }] };
  expect(completeSuggestedAddresses(place, { ...entered, line2: 'Apt 5' }).recommendedAddresses).toHaveLength(1);
  const unknown = { avsVerified: false, commercial: false, recommendedAddresses: [] };
  expect(completeSuggestedAddresses(unknown, entered)).toEqual(unknown);
});
