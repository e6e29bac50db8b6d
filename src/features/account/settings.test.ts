import { BaseStore } from '@/core/baseStore';
import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import { sortCards } from './cards/savedCards';
import { isAccountLocked } from './login/lockedAccount';
import { americanPersonalInfo, europeanPersonalInfo, indianPersonalInfo } from './personal/personalInfoByEdition';
import { canSaveSize } from './sizes/mySize';

beforeAll(() => jest.useFakeTimers({ now: new Date('2027-07-15T12:00:00') }));

const getInvalidFields = (schema: { validate(values: object): Promise<unknown> }, values: object) =>
  schema.validate(values).then(
    () => [],
    ({ inner }: { inner: { path: string }[] }) => inner.map(({ path }) => path),
  );

const sam = { uid: 'sam@example.com', firstName: 'Sam', lastName: 'Rivera' };
const samWithBirthday = { ...sam, preferences: { hybris_user_id: '1', birth_date: { month: 7, year: 1990 } } };

test('Americas: saving the personal information keeps unchanged fields, and sends the e-mail address only if it is new', () => {
  const values = americanPersonalInfo.toFormValues(samWithBirthday);
  expect(values.birthDate).toBe('07/1990');
  expect(americanPersonalInfo.toMemberChange({ ...values, firstName: 'Samuel' }, samWithBirthday)).toEqual({
    firstName: 'Samuel',
    lastName: 'Rivera',
    preferences: samWithBirthday.preferences,
  });
  expect(
    americanPersonalInfo.toMemberChange({ ...values, newUid: 'samuel@example.com' }, samWithBirthday),
  ).toHaveProperty('newUid');
  expect(americanPersonalInfo.toMemberChange({ ...values, birthDate: '12/1991' }, sam)).toMatchObject({
    preferences: { birth_date: { month: 12, year: 1991 } },
  });
});

test('marketing receives the birthday in UTC, so that the day is right in every time zone', () => {
  expect(americanPersonalInfo.birthdayOf?.(samWithBirthday)?.toISOString()).toBe('1990-07-01T00:00:00.000Z');
  expect(indianPersonalInfo.birthdayOf?.({ dob: '1992-02-29' })?.toISOString()).toBe('1992-02-29T00:00:00.000Z');
});

test.each([
  ['a member who is not a student', {}, []],
  ['a student without a year', { student: true }, ['graduationYear']],
  ['a student with a year', { student: true, graduationYear: '2028' }, []],
  ['a graduate', { student: true, graduationYear: '2026' }, ['graduationYear']],
  ['a digit in the name', { firstName: 'S4m' }, ['firstName']],
  ['a phone number that begins with a space', { phoneNumber: ' 4420555' }, ['phoneNumber']],
])('Europe: the personal information form has the right errors for %s', async (_who, change, refused) => {
  enterEnvironment('vke_local');
  expect(
    await getInvalidFields(europeanPersonalInfo.rules(tr, sam), {
      ...europeanPersonalInfo.toFormValues(sam),
      ...change,
    }),
  ).toEqual(refused);
});

test('Europe without the loyalty programme: hidden fields are not checked', async () => {
  enterEnvironment('vke_local');
  BaseStore.setBaseStore({
    features: [{ feature: 'app_commerce_versioned', enabled: true, versionSupported: '0.0.1' }],
  });
  const graduate = { ...europeanPersonalInfo.toFormValues(sam), student: true, phoneNumber: '+' };
  const refused = await getInvalidFields(europeanPersonalInfo.rules(tr, sam), graduate);
  BaseStore.setBaseStore(undefined);
  expect(refused).toEqual([]);
});

test('India: the form shows birthdays as DD/MM/YYYY, sends them as YYYY-MM-DD, and leaves out a missing birthday', async () => {
  enterEnvironment('merak_local');
  const member = { ...sam, dob: '1990-07-21' };
  const values = indianPersonalInfo.toFormValues(member);
  expect(values.dob).toBe('21/07/1990');
  expect(indianPersonalInfo.toMemberChange(values, member)).toMatchObject({ dob: '1990-07-21' });
  expect(indianPersonalInfo.toMemberChange(indianPersonalInfo.toFormValues(sam), sam)).not.toHaveProperty('dob');
  const young = { ...values, dob: '16/07/2009' };
  expect(await getInvalidFields(indianPersonalInfo.rules(tr, sam), young)).toEqual(['dob']);
});

test('phone number and birthday are only checked while the member can change them, so they never prevent a change of the name', async () => {
  enterEnvironment('merak_local');
  expect(
    await getInvalidFields(indianPersonalInfo.rules(tr, sam), { ...indianPersonalInfo.toFormValues(sam), phone: '98' }),
  ).toEqual(['phone']);
  const odd = { ...sam, phone: '98', dob: '2027-07-15' };
  expect(await getInvalidFields(indianPersonalInfo.rules(tr, odd), indianPersonalInfo.toFormValues(odd))).toEqual([]);
  const unborn = { ...sam, preferences: { hybris_user_id: '1', birth_date: { month: 7, year: 2029 } } };
  expect(
    await getInvalidFields(americanPersonalInfo.rules(tr, unborn), americanPersonalInfo.toFormValues(unborn)),
  ).toEqual([]);
});

test('saved cards that expire last come first, and the default card is returned separately', () => {
  const card = (id: string, expiryMonth?: string, expiryYear?: string) => ({ id, expiryMonth, expiryYear });
  const cards = [card('old', '01', '27'), card('none'), card('late', '03', '2028'), card('later', '11', '28')];
  const { defaultCard, others } = sortCards([...cards, { ...card('mine'), defaultPayment: true }]);
  expect([defaultCard?.id, ...others.map(({ id }) => id)]).toEqual(['mine', 'later', 'late', 'old', 'none']);
});

const createSizeOptions = (code: 'waist' | 'length' | 'size') => ({ code, name: code, values: ['30', '32'] });
const savedSize = { productType: { code: 'Jeans' }, waist: '32', length: '30' };

test.each([
  [
    'an incomplete size cannot be saved',
    [createSizeOptions('waist'), createSizeOptions('length')],
    { waist: '30' },
    undefined,
    false,
  ],
  [
    'a first size can be saved',
    [createSizeOptions('waist'), createSizeOptions('length')],
    { waist: '30', length: '30' },
    undefined,
    true,
  ],
  [
    'the saved size cannot be saved again',
    [createSizeOptions('waist'), createSizeOptions('length')],
    { waist: '32', length: '30' },
    savedSize,
    false,
  ],
  [
    'another length can be saved',
    [createSizeOptions('waist'), createSizeOptions('length')],
    { waist: '32', length: '32' },
    savedSize,
    true,
  ],
  ['a size with one part can be saved', [createSizeOptions('size')], { size: '32' }, undefined, true],
])('saved sizes: %s', (_what, options, size, previousSize, isNew) =>
  expect(canSaveSize(options, size, previousSize)).toBe(isNew),
);

test.each([
  ['a disabled account is locked', { error_description: 'User is disabled' }, 1, true],
  ['a second wrong password does not lock the account', { Code: 50029 }, 2, false],
  ['a third wrong password locks the account', { Code: 50029 }, 3, true],
  ['without an answer, no account counts as locked', undefined, 9, false],
])('locked accounts: %s', (_what, responseBody, attempts, locked) =>
  expect(isAccountLocked({ responseBody }, attempts)).toBe(locked),
);
