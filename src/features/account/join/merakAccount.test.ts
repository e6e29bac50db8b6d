import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import { indianRegistrationRules, toBackEndAccount } from './merakAccount';

const account = {
  firstName: 'Asha',
  lastName: '',
  phone: '9876543210',
  username: 'asha@example.com',
  newPassword: 'Cotton-2026',
  birthday: '25/12/2000',
};

beforeAll(() => {
  jest.useFakeTimers({ now: new Date('2027-07-15T12:00:00') });
  enterEnvironment('merak_local');
});

test.each([
  [{}, true],
  [{ birthday: '' }, true],
  [{ firstName: '  ' }, false],
  [{ lastName: '  ' }, false],
  [{ phone: '' }, false],
  [{ phone: '5876543210' }, false],
  [{ phone: '987654321' }, false],
  [{ birthday: '31/02/2000' }, false],
  [{ birthday: '16/07/2009' }, false],
])('India: a registration with %j is valid: %s', async (entered, isGood) => {
  const check = indianRegistrationRules(tr).validate({ ...account, ...entered });
  const isTaken = await check.then(
    () => true,
    () => false,
  );
  expect(isTaken).toBe(isGood);
});

test('India: names are sent with single spaces, and birthdays as YYYY-MM-DD', () => {
  expect(toBackEndAccount({ ...account, firstName: ' Asha \t Devi ' })).toMatchObject({
    firstName: 'Asha Devi',
    lastName: ' ',
    birthday: '2000-12-25',
  });
  expect(toBackEndAccount({ ...account, birthday: '' }).birthday).toBeUndefined();
});
