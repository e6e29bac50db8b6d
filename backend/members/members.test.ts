import { localEnvironments } from '@/env/local';
import type { Cart } from '../../src/records/cart.ts';
import type { RegistrationReply } from '../../src/records/token.ts';
import type { User } from '../../src/records/user.ts';
import { type BackEnd, startBackEnd } from '../server.ts';
import { findInStock, Phone } from '../testing.ts';
import { signIns } from './seeds.ts';
import { appClient } from './session.ts';

let backEnd: BackEnd;
beforeAll(async () => {
  backEnd = await startBackEnd();
});
afterAll(() => backEnd.close());
beforeEach(() => new Phone(backEnd).control({ reset: true }));

test('the app’s credentials are those that the token service expects', () => {
  for (const { app } of Object.values(localEnvironments)) {
    expect({ client_id: app.vells.clientId, client_secret: app.vells.clientSecret }).toEqual(appClient);
  }
});

test('a failed sign-in gives the reason in words that the app recognises', async () => {
  const phone = new Phone(backEnd);
  const { regular, locked } = signIns;
  const cases = [
    [{ ...regular, password: 'wrong' }, 'Bad credentials'],
    [{ ...regular, uid: 'nobody@example.com' }, 'Bad credentials'],
    [locked, 'User is disabled'],
  ] as const;
  for (const [credentials, error_description] of cases) {
    expect(await phone.signIn(credentials)).toMatchObject({ status: 400, body: { error_description } });
  }
  expect((await phone.signIn({ ...regular, uid: regular.uid.toUpperCase() })).status).toBe(200);
});

test('a refresh token works only once', async () => {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.regular)).body;
  expect((await phone.renewToken(refresh_token)).body.refresh_token).toBeTruthy();
  expect(await phone.renewToken(refresh_token)).toMatchObject({
    status: 400,
    body: { description: 'Invalid refresh token' },
  });
});

describe('refused requests', () => {
  const unknownCart = { status: 400, body: { description: { errors: [{ type: 'CartError', reason: 'notFound' }] } } };
  const errors = (type: string) => ({ status: 400, body: { errors: [{ type }] } });

  test.each([
    ['without the headers of the app', { client: undefined }, errors('MissingHeaderError')],
    ['without a token', { user_token: undefined }, { status: 401, body: { error: 'Authentication denied.' } }],
    ['without the token’s type', { token_type: undefined }, errors('InvalidAuthorizationHeaderException')],
    ['with an unknown token', { user_token: 'made-up' }, errors('InvalidTokenError')],
  ])('a request %s is refused', async (_, headers, refusal) => {
    const phone = new Phone(backEnd);
    await phone.signIn(signIns.regular);
    expect(await phone.sendToShop('GET', '/addresses', { headers })).toMatchObject(refusal);
  });

  test('a request with an expired token is refused', async () => {
    const phone = new Phone(backEnd);
    await phone.signIn(signIns.regular);
    await phone.control({ advance: 3_600_000 });
    expect(await phone.sendToShop('GET', '/addresses')).toMatchObject({ ...errors('InvalidTokenError'), status: 401 });
  });

  test('a shopper cannot read or change another member’s data', async () => {
    const [sam, nina, guest] = [new Phone(backEnd), new Phone(backEnd), await new Phone(backEnd).becomeGuest()];
    const { customerId = '' } = (await sam.signIn(signIns.regular)).body;
    await nina.signIn(signIns.newcomer);
    const { guid } = (await sam.sendToShop<Cart>('POST', '/carts')).body;
    for (const other of [nina, guest]) {
      expect(await other.sendToShop('GET', `/carts/${guid}`)).toMatchObject(unknownCart);
      expect(await other.sendToShop('DELETE', `/carts/${guid}/entries/0`)).toMatchObject(unknownCart);
      const favourites = await other.sendRequest('GET', '/mule/vma/consumer/v1/vellUSSite/users/anonymous/favorites', {
        query: { favoriteId: customerId },
      });
      expect(favourites).toEqual({ status: 200, body: {} });
    }
    nina.user = customerId;
    expect(await nina.sendToShop('GET', '')).toMatchObject(errors('InvalidTokenError'));
  });

  test.each([
    ['without a product', { quantity: 1 }, 'ValidationError'],
    ['with an unknown product', { product: { code: '1' }, quantity: 1 }, 'UnknownIdentifierError'],
    ['with half a product', { product: { code: findInStock('tee') }, quantity: 0.5 }, 'ValidationError'],
  ])('a new bag entry %s is refused', async (_, body, type) => {
    const phone = await new Phone(backEnd).becomeGuest();
    const { guid } = (await phone.sendToShop<Cart>('POST', '/carts')).body;
    expect(await phone.sendToShop('POST', `/carts/${guid}/entries`, { body })).toMatchObject(errors(type));
  });
});

const consumersPath = '/mule/vma/consumer/v1/vellUSSite/users';
const registration = {
  uid: 'ada@example.com',
  password: 'Cotton-2027',
  firstName: 'Ada',
  lastName: 'Stone',
  preferences: { birth_date: { month: 7, year: 1990 } },
};

test('a new member is signed in at once, and the same e-mail address cannot be used again', async () => {
  const phone = new Phone(backEnd);
  const { auth, customerId } = (
    await phone.sendRequest<RegistrationReply>('POST', consumersPath, { body: registration })
  ).body;
  Object.assign(phone, { token: auth.access_token, user: 'current' });
  const { body } = await phone.sendToShop<User>('GET', '');
  expect(body).toMatchObject({
    uid: registration.uid,
    customerId,
    preferences: { birth_date: { month: 7, year: 1990 } },
  });
  expect(JSON.stringify(body)).not.toContain(registration.password);

  const secondRegistration = await phone.sendRequest('POST', consumersPath, {
    body: { ...registration, uid: 'ADA@example.com' },
  });
  expect(secondRegistration.body).toEqual({ ErrorCode: 50025 });
  const emailChange = await phone.sendRequest('PATCH', `${consumersPath}/${customerId}`, {
    body: { uid: signIns.regular.uid },
  });
  expect(emailChange.body).toEqual({ ErrorCode: 50025 });
});

test.each([
  ['vka', 200],
  ['vke', 400],
])('in the edition %s, a registration without a last name returns status %i', async (region, status) => {
  const body = { ...registration, uid: `${region}@example.com`, lastName: '' };
  expect((await new Phone(backEnd).sendRequest('POST', consumersPath, { body, headers: { region } })).status).toBe(
    status,
  );
});

test('the link in the e-mail lets a member choose a new password, and works only once', async () => {
  const stranger = await new Phone(backEnd).becomeGuest();
  const owner = new Phone(backEnd);
  await owner.signIn(signIns.regular);
  const login = '/vma/commerce/v1/vellUSSite/login/pw';
  const passwordResetUrl = 'http://links.localhost/?$desktop_url=http://shop.localhost/US/en_US/?resetPassword=true';
  const request = (email: string, url = passwordResetUrl) =>
    stranger.sendRequest('POST', `${login}/request`, { body: { email, passwordResetUrl: url } });

  expect((await request('nobody@example.com')).status).toBe(200);
  expect((await request(signIns.regular.uid, 'http://elsewhere.example/?')).status).toBe(400);
  await request(signIns.regular.uid);
  const { emails } = await stranger.control({});
  expect(emails.map(({ to }) => to)).toEqual([signIns.regular.uid]);

  const token = emails[0]?.link?.split('&token=')[1];
  const change = (pwd: string, checkPwd = pwd) =>
    stranger.sendRequest('POST', `${login}/change`, { body: { pwd, checkPwd, token } });
  expect(await change('Linen-2027', 'Linen-2028')).toMatchObject({
    body: { errors: [{ type: 'PasswordMismatchError' }] },
  });
  expect(await change(signIns.regular.password)).toMatchObject({
    body: { errors: [{ type: 'ExistingPasswordError' }] },
  });
  expect((await change('Linen-2027')).status).toBe(200);
  expect((await change('Linen-2028')).status).toBe(400);

  expect((await owner.sendToShop('GET', '/addresses')).status).toBe(400);
  expect((await owner.signIn({ ...signIns.regular, password: 'Linen-2027' })).status).toBe(200);
});

test('a member with a locked account can sign in after resetting the password', async () => {
  const phone = await new Phone(backEnd).becomeGuest();
  const login = '/vma/commerce/v1/vellUSSite/login/pw';
  await phone.sendRequest('POST', `${login}/request`, { body: { email: signIns.locked.uid } });
  const { emails } = await phone.control({});
  const token = emails.at(-1)?.link?.split('&token=')[1];
  const password = 'Linen-2027';
  await phone.sendRequest('POST', `${login}/change`, { body: { pwd: password, checkPwd: password, token } });
  expect((await phone.signIn({ ...signIns.locked, password })).status).toBe(200);
});

test('an address can be saved as the default one and deleted again', async () => {
  const phone = new Phone(backEnd);
  await phone.signIn(signIns.regular);
  const address = { firstName: 'Sam', lastName: 'Rivera', line1: '1 Oak Street', town: 'Austin', postalCode: '78701' };
  const body = { ...address, country: { isocode: 'US' }, region: { isocodeShort: 'TX' }, defaultAddress: true };
  const { id } = (await phone.sendToShop<{ id: string }>('POST', '/addresses', { body })).body;
  const list = async () =>
    (await phone.sendToShop<{ addresses: User['addresses'] }>('GET', '/addresses')).body.addresses;
  expect((await list())?.filter(({ defaultAddress }) => defaultAddress)).toMatchObject([
    { id, region: { isocode: 'US-TX', name: 'Texas' } },
  ]);
  await phone.sendToShop('DELETE', `/addresses/${id}`);
  expect(await list()).toHaveLength(2);
});
