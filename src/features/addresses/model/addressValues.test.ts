import type { Address } from '@/records/address';
import { createInitialValues, isAddressUnchanged, toSavedValues } from './addressValues';

const country = { isocode: 'US', name: 'United States' };
const fields = (['firstName', 'lastName', 'line1', 'region', 'phone', 'email'] as const).map((name) => ({ name }));
const home: Address = { id: '1', firstName: 'Sam', line1: '1 Main St', phone: '111', email: 'sam@home', country };
const office: Address = { ...home, id: '2', line1: '2 Side St', phone: '222', email: undefined, defaultAddress: false };
const member = { firstName: 'Sam', lastName: 'Rivera', uid: 'sam@example.com' };

test('a new address starts with the known data of the member', () => {
  const alone = createInitialValues({ fields, country, member, saved: [] });
  expect(alone).toMatchObject({ firstName: 'Sam', lastName: 'Rivera', email: member.uid, defaultAddress: true });
  const next = createInitialValues({ fields, country, member, saved: [home, office] });
  expect(next).toMatchObject({ phone: '111', email: 'sam@home', defaultAddress: false, line1: '' });
  // `saved` is missing if the address book could not be loaded.
  expect(createInitialValues({ fields, country, member }).defaultAddress).toBeUndefined();
});

test('an edited address keeps its own values, and only its empty fields are filled in', () => {
  const start = createInitialValues({ fields, country, member, saved: [home, office], edited: office });
  expect(start).toMatchObject({ id: '2', phone: '222', email: 'sam@home', line1: '2 Side St', lastName: '' });
  const region = { isocode: 'US-PR', isocodeShort: 'PR', name: 'Puerto Rico' };
  expect(createInitialValues({ fields, country, edited: { ...home, region } }).region).toEqual(region);
  // The form has filled in the empty e-mail address, so there is a change to save.
  expect(isAddressUnchanged(fields, start, office)).toBe(false);
});

test.each([
  ['a new address that is saved only if the shopper wants it', { isSavingOptional: true }, false],
  ['a new address that is always saved', { isSavingOptional: false }, true],
  ['a changed address', { isSavingOptional: true, edited: office }, true],
  ['an address in an edition without this choice', {}, undefined],
])('visibleInAddressBook has the right initial value for %s', (_what, start, isVisible) => {
  expect(createInitialValues({ fields, country, ...start }).visibleInAddressBook).toBe(isVisible);
});

test('after the address verification, the form still contains what was typed', () => {
  const entered = {
    ...home,
    ...office,
    email: '',
    line1: '3 New St',
    region: { isocode: 'US-TX', isocodeShort: 'TX' },
  };
  const start = createInitialValues({ fields, country, member, saved: [home, office], edited: office, entered });
  expect(start).toMatchObject({ id: '2', email: '', line1: '3 New St', region: { name: 'Texas' } });
});

test('if a name was corrected, the old full name is not saved', () => {
  const start = createInitialValues({
    fields,
    country,
    edited: { ...home, lastName: 'Rivera', full_name: 'Sam Rivera' },
  });
  expect(Object.values(toSavedValues(fields, { ...start, lastName: 'Iyer' }))).not.toContain('Sam Rivera');
});

test('only an address that is saved can be the default address', () => {
  const savedValues = [true, false].map((visibleInAddressBook) =>
    toSavedValues(fields, { defaultAddress: true, visibleInAddressBook }),
  );
  expect(savedValues.map(({ defaultAddress }) => defaultAddress)).toEqual([true, undefined]);
});

test('white space around a text does not count as a change', () => {
  const saved = { ...home, lastName: 'Lee', region: { isocode: 'Karnataka' }, country: { isocode: 'IN' } };
  const start = createInitialValues({ fields, country: saved.country, edited: saved });
  expect(start.region?.isocode).toBe('IN-KA');
  expect(isAddressUnchanged(fields, toSavedValues(fields, { ...start, lastName: ' Lee ' }), saved)).toBe(true);
  expect(isAddressUnchanged(fields, { ...start, defaultAddress: true }, saved)).toBe(false);
});
