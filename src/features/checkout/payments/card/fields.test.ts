import { tr } from '@/i18n';
import { createBillingSchema } from '../billing/values';
import { cardFields, getBillingFields, maskCreditCard, readExpiration } from './fields';

const visaCard = {
  cardNumber: '4111 1111 1111 1111',
  expiration: '09/31',
  cvNumber: '123',
  cardHolderName: 'Sam Rivera',
};
const home = {
  firstName: 'Sam',
  lastName: 'Rivera',
  line1: '12 Juniper Road',
  postalCode: '78701',
  town: 'Austin',
  region: { isocode: 'US-TX' },
  phone: '4155550100',
};
const billToDeliveryAddress = { billingSameAsShipping: true };

async function findInvalidFields(values: object, country = 'US') {
  const schema = createBillingSchema(tr, getBillingFields(country), cardFields);
  return schema.validate({ ...values }).then(
    () => [],
    ({ inner }: { inner: { path: string }[] }) => inner.map(({ path }) => path),
  );
}

test.each<[string, object, string[]]>([
  ['a Visa card', {}, []],
  ['a mistyped number', { cardNumber: '4111 1111 1111 1112' }, ['cardNumber']],
  ['a brand that the shop does not accept', { cardNumber: '3530 1113 3330 0000' }, ['cardNumber']],
  ['a security code for another brand', { cvNumber: '1234' }, ['cvNumber']],
  ['American Express', { cardNumber: '3782 822463 10005', cvNumber: '1234' }, []],
  ['American Express with a short security code', { cardNumber: '3782 822463 10005' }, ['cvNumber']],
  ['an invalid month', { expiration: '13/31' }, ['expiration']],
  ['month zero', { expiration: '00/31' }, ['expiration']],
  ['an incomplete date', { expiration: '09/' }, ['expiration']],
])('the card form checks %s', async (_what, change, expected) => {
  expect(await findInvalidFields({ ...visaCard, ...billToDeliveryAddress, ...change })).toEqual(expected);
});

test('the billing address is only checked if it is not the same as the delivery address', async () => {
  const names = ['firstName', 'lastName', 'line1', 'postalCode', 'town', 'region', 'phone'];
  expect(await findInvalidFields(visaCard)).toEqual(names);
  expect(await findInvalidFields({ ...visaCard, ...home })).toEqual([]);
  expect(await findInvalidFields({ ...visaCard, ...home }, 'CA')).toEqual(['postalCode']);
  expect(await findInvalidFields({ ...visaCard, ...home, postalCode: 'K1A-0B1' }, 'CA')).toEqual([]);
});

test('a phone number is accepted in the format in which phones fill it in', async () => {
  const keep = getBillingFields().find(({ name }) => name === 'phone')?.normalise ?? String;
  expect(await findInvalidFields({ ...visaCard, ...home, phone: keep('+1 (415) 555-1234') })).toEqual([]);
});

test('only the last four digits of a card number are visible', () => {
  expect(['4111 1111 1111 1111', '3782 822463 10005', '1234', ''].map(maskCreditCard)).toEqual([
    '**** **** **** 1111',
    '**** ****** *0005',
    '1234',
    '',
  ]);
});

test('the expiry date is converted for the card service', () => {
  expect(readExpiration('09/31')).toEqual({ month: '09', year: '2031' });
});
