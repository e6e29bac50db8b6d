import { credentialStore } from '@/core/credentialStore';
import { fillRuntime } from '@/core/runtime';
import { appStorage } from '@/core/storage';
import { User } from '@/core/user';
import { vellsDataSource } from '.';
import { member, withBackEnd } from './testing';

const { client, emails, log, next, reset } = withBackEnd();
const { auth, mySize, resetPassword, user } = vellsDataSource;

beforeEach(async () => {
  await reset();
  await auth.logout(false);
});

const signIn = async () => {
  await auth.login(member);
  User.setUser(await user.fetchUser());
};

test('signing in with capitals works, and the phone stores the e-mail address in lower case', async () => {
  const { refresh_token } = await auth.login({ ...member, username: 'Sam@Example.com' });
  expect(client.getHybrisAuthInfo()).toMatchObject({ uid: member.username, guestMode: false });
  expect(await credentialStore.getUsername()).toBe(member.username);
  expect(await credentialStore.getRefreshToken()).toBe(refresh_token);
  expect((await log('/oauth/token'))[0]?.body).not.toHaveProperty('mergeToEcom');
});

test.each([
  ['a wrong password', { ...member, password: 'cotton' }, 'InvalidUsernamePassword'],
  ['a locked account', { ...member, username: 'lee@example.com' }, 'DisabledAccount'],
])('%s does not start a session', async (_, credentials, errorType) => {
  await expect(auth.login(credentials)).rejects.toMatchObject({ errorType });
  expect(client.hasHybrisAuthInfo()).toBe(false);
  expect(await credentialStore.getRefreshToken()).toBeUndefined();
});

test('an account that exists only in the customer database gets no session', async () => {
  await next({ route: 'POST *oauth/token', body: { access_token: 'a', CrmId: '7' } });
  await expect(auth.login(member)).resolves.toHaveProperty('CrmId');
  expect(client.hasHybrisAuthInfo()).toBe(false);
});

const newAccount = {
  username: 'Ada@example.com',
  newPassword: 'Linen-2026',
  firstName: 'Ada',
  lastName: 'Byron',
  birthday: '07/1990',
  country: { isoCode: 'CA', zoneIdentifier: 'CAN' },
  language: { isoCode: 'FR' },
};

test('registering signs the new member in and switches the app to the chosen country', async () => {
  fillRuntime({ renewDeepLinking: () => {}, refreshBottomTabs: () => {}, onResume: async () => undefined });
  await auth.register(newAccount);
  expect([await appStorage.country.getCountry(), await appStorage.language.getLanguage()]).toEqual(['CA', 'fr_CA']);
  await expect(user.fetchUser()).resolves.toMatchObject({
    firstName: 'Ada',
    preferences: { birth_date: { month: 7, year: 1990 } },
  });
  const other = { ...newAccount, newPassword: 'Cotton-2026' };
  await expect(auth.register(other)).rejects.toMatchObject({ errorType: 'DuplicateUsername' });
});

test('after a password change with a lost answer, the app does not test the new password with a sign-in, and the next attempt sends the change again', async () => {
  await signIn();
  await resetPassword.resetUserPassword({ email: member.username });
  const token = new URL((await emails())[0]?.link ?? '').searchParams.get('token') ?? '';
  const [first, second] = ['Linen-2026', 'Linen-2027'];
  const change = { oldPassword: member.password, newPassword: first, confirmedNewPassword: first, userId: 'sam' };
  for (const [route, run, refusal] of [
    ['PUT *password', () => user.changePassword(change), 'PasswordMismatch'],
    ['POST */users', () => auth.register({ ...newAccount, newPassword: first }), 'DuplicateUsername'],
    [
      'POST *pw/change',
      () => resetPassword.changeUserPassword({ password: second, checkPassword: second, token }),
      'InvalidResetLink',
    ],
  ] as const) {
    await next({ route, loseAnswer: true });
    await expect(run()).rejects.toMatchObject({ errorType: 'OutcomeUnknown' });
    await expect(run()).rejects.toMatchObject({ errorType: refusal });
  }
  expect(JSON.stringify(await log('/oauth/token'))).not.toContain('Linen');
});

test('addresses are added, changed and removed', async () => {
  await signIn();
  const { id } = await user.addSavedAddress({
    firstName: 'Sam',
    lastName: 'Rivera',
    line1: '1 Mill Road',
    town: 'Austin',
    postalCode: '73301',
    country: { isocode: 'US' },
    region: { isocode: 'US-TX' },
  });
  await user.updateSavedAddress({ id, town: 'Dallas' });
  const find = async () => (await user.fetchSavedAddresses()).addresses.find((address) => address.id === id);
  expect(await find()).toMatchObject({ line1: '1 Mill Road', town: 'Dallas' });
  await user.removeSavedAddress({ id });
  expect(await find()).toBeUndefined();
});

test('saving one field of a member keeps the birthday', async () => {
  await signIn();
  const birthday = User.getBirthday();
  expect(birthday).toBeDefined();
  await user.saveUser({ phoneNumber: '4155550199' });
  await expect(user.fetchUser()).resolves.toMatchObject({
    phoneNumber: '4155550199',
    preferences: { birth_date: birthday },
  });
});

test('saving a member fails once the session has ended', async () => {
  await signIn();
  await auth.logout(false);
  await expect(user.saveUser({ onBoarded: true })).rejects.toMatchObject({ devNote: 'There is no member to save' });
});

test('the link in the reset e-mail sets a new password, but only once', async () => {
  await resetPassword.resetUserPassword({ email: member.username });
  expect(client.isGuestUser()).toBe(true);
  const [email] = await emails();
  const link = new URL(email?.link ?? '');
  expect(link.searchParams.get('$deeplink_path')).toBe('vell://app/pwreset');
  expect(link.searchParams.get('$desktop_url')).toMatch(
    /^http:\/\/shop\.localhost:\d+\/US\/en_US\/\?resetPassword=true$/,
  );
  const token = link.searchParams.get('token') ?? '';
  const password = 'Linen-2026';
  await resetPassword.changeUserPassword({ password, checkPassword: password, token });
  await expect(auth.login(member)).rejects.toMatchObject({ errorType: 'InvalidUsernamePassword' });
  await expect(auth.login({ ...member, password })).resolves.toHaveProperty('access_token');
  const again = resetPassword.changeUserPassword({ password, checkPassword: password, token });
  await expect(again).rejects.toMatchObject({ errorType: 'InvalidResetLink' });
  expect(client.getUid()).toBe(member.username);
});

test('a member whose session is over can request a reset e-mail without signing in', async () => {
  await signIn();
  await resetPassword.resetUserPassword({ email: member.username });
  const token = new URL((await emails())[0]?.link ?? '').searchParams.get('token') ?? '';
  // A new password ends all sessions of the member, so the next request is sent without a valid session.
  await resetPassword.changeUserPassword({ password: 'Linen-2026', checkPassword: 'Linen-2026', token });
  await resetPassword.resetUserPassword({ email: member.username });
  expect(await emails()).toHaveLength(2);
});

test('a failed reset request leaves no session behind', async () => {
  await next({ route: 'POST *pw/request', status: 500 });
  await expect(resetPassword.resetUserPassword({ email: member.username })).rejects.toBeDefined();
  expect(client.hasHybrisAuthInfo()).toBe(false);
});

test('signing in does not wait for the mailing service', async () => {
  await next({ route: 'POST *ccm/v1/auth/token', delay: 2000 });
  const start = Date.now();
  await auth.login(member);
  expect(Date.now() - start).toBeLessThan(1500);
});

test('the error of a failed password change contains no password', async () => {
  await signIn();
  const change = {
    oldPassword: 'Wool-2025',
    newPassword: 'Silk-2027',
    confirmedNewPassword: 'Silk-2027',
    userId: 'sam',
  };
  const failure = await user.changePassword(change).catch((error: Error) => error);
  expect(failure).toMatchObject({ errorType: 'PasswordMismatch' });
  expect(JSON.stringify(failure) + String((failure as Error).stack)).not.toMatch(/Wool|Silk/);
});

test('a member can subscribe to e-mails and unsubscribe', async () => {
  await signIn();
  const isSubscribed = () => user.getUserEmailSettingsOptInStatus(User.getCustomerId());
  for (const optinvalue of [true, false]) {
    await user.setUserEmailSettingsOptInStatus({ uid: member.username, optinvalue });
    expect(await isSubscribed()).toBe(optinvalue);
  }
});

test('a member can unsubscribe after the mailing token has expired', async () => {
  await signIn();
  const expireToken = () => client.setResponsysAuthInfo({ authToken: 'old', issuedAt: 0, endPoint: '' });
  await user.setUserEmailSettingsOptInStatus({ uid: member.username, optinvalue: true });
  expireToken();
  await user.setUserEmailSettingsOptInStatus({ uid: member.username, optinvalue: false });
  expireToken();
  expect(await user.getUserEmailSettingsOptInStatus(User.getCustomerId())).toBe(false);
});

test('a saved size is part of the member record until it is deleted', async () => {
  await signIn();
  await mySize.saveSize({ code: 'men_bottom_vka', waist: '32', length: '30' });
  const saved = async () =>
    (await user.fetchUser()).savedSizes.map(({ productType, waist }) => [productType.code, waist]);
  expect(await saved()).toContainEqual(['men_bottom_vka', '32']);
  await mySize.deleteSize({ code: 'men_bottom_vka' });
  expect(await saved()).not.toContainEqual(['men_bottom_vka', '32']);
});
