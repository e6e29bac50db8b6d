import type { Address } from '@/records/address';
import { findDefaultAddress, findSelectedAddress, getUnsavedBagAddress, isAddressComplete } from './savedAddresses';

const home: Address = {
  id: 'Home',
  firstName: 'Asha',
  lastName: 'Rao',
  line1: '5 Brigade Road',
  town: 'Bengaluru',
  postalCode: '560001',
  phone: '9876543210',
  region: { isocode: 'Karnataka' },
  country: { isocode: 'IN' },
};
const office = { ...home, id: 'Office', line1: '7 Brigade Road' };

test.each<[string, Partial<Address>, string | undefined]>([
  ['by its id', { ...office }, 'Office'],
  ['by the address name in the copy', { id: '77', c_addressName: 'Home', line1: 'elsewhere' }, 'Home'],
  ['by its contents if the id is different', { ...office, id: '77', line1: ' 7 Brigade Road ', line2: '' }, 'Office'],
  ['if the state is given as a code', { ...office, id: '77', region: { isocode: 'IN-KA' } }, 'Office'],
  ['not if the person is different', { ...office, id: '77', firstName: 'Ravi' }, undefined],
  ['by its contents if it has no id yet', { ...office, id: undefined }, 'Office'],
  ['not if only the street is the same', { ...office, id: '77', postalCode: '560002' }, undefined],
])('finding the address of a bag among the saved addresses: %s', (_how, inBag, expectedId) => {
  expect(findSelectedAddress([home, office], inBag)?.id).toBe(expectedId);
});

test('a delivery address that the address book does not contain stays selected only if it is a pickup point or for this order only', () => {
  const saved = [home, office];
  const removedAddress = { ...home, id: '9', line1: 'gone' };
  const selectedIds = [
    removedAddress,
    { ...removedAddress, cnC: true },
    { ...removedAddress, visibleInAddressBook: false },
    { ...home, id: '9' },
  ].map((inBag) => findSelectedAddress(saved, inBag, [getUnsavedBagAddress(saved, inBag)])?.id);
  expect(selectedIds).toEqual([undefined, '9', '9', 'Home']);
});

test.each([
  ['US', 'Office'],
  ['CA', undefined],
])('in the shop of %s, the saved address that is selected at first is %s', (isocode, expectedId) => {
  const shop = { country: { isocode, isocode3: '', name: '' } };
  const saved = { ...office, country: { isocode: 'US' }, defaultAddress: true };
  expect(findDefaultAddress([home, saved], shop)?.id).toBe(expectedId);
});

test('an address without phone number or state is not complete', () => {
  expect([home, { ...home, phone: '' }, { ...home, region: undefined }].map(isAddressComplete)).toEqual([
    true,
    false,
    false,
  ]);
});
