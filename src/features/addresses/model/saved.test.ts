import type { Address } from '@/records/address';
import { chosenOf, isWhole } from './saved';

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
  ['by the name of the copy', { id: '77', c_addressName: 'Home', line1: 'elsewhere' }, 'Home'],
  ['by all that is written on it', { ...office, id: '77', line1: ' 7 Brigade Road ', line2: '' }, 'Office'],
  ['as it was entered, before it had an id', { ...office, id: undefined }, 'Office'],
  ['not if only the street is the same', { ...office, id: '77', postalCode: '560002' }, undefined],
])('the address in a bag is found among the saved ones %s', (_how, inBag, found) => {
  expect(chosenOf([home, office], inBag)?.id).toBe(found);
});

test('a pickup point stays chosen; for an address that is gone the default one is', () => {
  const saved = [home, { ...office, defaultAddress: true }];
  const gone = { ...home, id: '9', line1: 'gone' };
  expect([gone, undefined, { ...gone, cnC: true }].map((picked) => chosenOf(saved, picked)?.id)).toEqual([
    'Office',
    'Office',
    '9',
  ]);
});

test('parcels need a whole address', () => {
  expect([home, { ...home, phone: '' }, { ...home, region: undefined }].map(isWhole)).toEqual([true, false, false]);
});
