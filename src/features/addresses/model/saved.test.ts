import type { Address } from '@/records/address';
import { defaultOf, findChoice, isWhole, ownOfBag } from './saved';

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
  ['with the state by its code', { ...office, id: '77', region: { isocode: 'IN-KA' } }, 'Office'],
  ['not if somebody else lives there', { ...office, id: '77', firstName: 'Ravi' }, undefined],
  ['as it was entered, before it had an id', { ...office, id: undefined }, 'Office'],
  ['not if only the street is the same', { ...office, id: '77', postalCode: '560002' }, undefined],
])('the address in a bag is found among the saved ones %s', (_how, inBag, found) => {
  expect(findChoice([home, office], inBag)?.id).toBe(found);
});

test('what the bag goes to stays chosen, also where the book does not list it', () => {
  const saved = [home, office];
  const gone = { ...home, id: '9', line1: 'gone' };
  const chosen = [gone, { ...gone, cnC: true }, { ...gone, visibleInAddressBook: false }, { ...home, id: '9' }].map(
    (inBag) => findChoice(saved, inBag, [ownOfBag(saved, inBag)])?.id,
  );
  expect(chosen).toEqual([undefined, '9', '9', 'Home']);
});

test.each([
  ['US', 'Office'],
  ['CA', undefined],
])('of an American address and the shop of %s, %s is chosen by itself', (isocode, chosen) => {
  const shop = { country: { isocode, isocode3: '', name: '' } };
  const saved = { ...office, country: { isocode: 'US' }, defaultAddress: true };
  expect(defaultOf([home, saved], shop)?.id).toBe(chosen);
});

test('parcels need a whole address', () => {
  expect([home, { ...home, phone: '' }, { ...home, region: undefined }].map(isWhole)).toEqual([true, false, false]);
});
