import { env, setEnvironment } from '@/env';
import type { HttpRequest } from '@/platform/http';
import { vellsApiConfig } from '../apiConfig';
import { VellsClient } from '../client';
import { createAndLogVellsError, type VellsErrorType } from '.';

type BackEnd = { origin: string; close(): Promise<void> };
// Not an `import`, because TypeScript would then check the back end with the app's settings, which are not made for
// Node.
const { startBackEnd } = jest.requireActual('../../../backend/server.ts') as { startBackEnd(): Promise<BackEnd> };

const client = VellsClient.getInstance();
let backEnd: BackEnd;

beforeAll(async () => {
  backEnd = await startBackEnd();
  const { port } = new URL(backEnd.origin);
  setEnvironment(JSON.parse(JSON.stringify(env).replaceAll(':4010', `:${port}`)));
});
afterAll(() => backEnd.close());

function requestToken(grant: Record<string, string>) {
  const { authTokenUrl, authTokenClientId: client_id, authClientSecret: client_secret } = vellsApiConfig();
  return sendRequest('post', authTokenUrl, { data: { client_id, client_secret, ...grant } });
}

async function sendRequest(method: string, url: string, request?: HttpRequest) {
  const headers = client.hasHybrisAuthInfo() ? await client.userRequestHeaders() : await client.publicRequestHeaders();
  return client.network.request({ method, url, headers, ...request });
}

async function createGuestCart() {
  const { data } = await requestToken({ grant_type: 'client_credentials' });
  await client.setHybrisAuthInfo({ accessToken: data.access_token, guestMode: true });
  const carts = `${client.getHybrisUrl()}/users/anonymous/carts`;
  return `${carts}/${(await sendRequest('post', carts)).data.guid}`;
}

const addVoucher = async (voucherId: string) =>
  sendRequest('post', `${await createGuestCart()}/vouchers`, { params: { voucherId } });

const scriptNextReply = (script: object) =>
  client.network.post(`${backEnd.origin}/_control`, { next: { route: 'GET *', ...script } });

const memberCredentials = { grant_type: 'password', username: 'nina@example.com' };

test.each<[string, () => Promise<unknown>, VellsErrorType]>([
  ['a wrong password', () => requestToken({ ...memberCredentials, password: 'no' }), 'InvalidUsernamePassword'],
  [
    'a locked account',
    () => requestToken({ ...memberCredentials, username: 'lee@example.com', password: 'Cotton-2026' }),
    'DisabledAccount',
  ],
  [
    'an invalid refresh token',
    () => requestToken({ grant_type: 'refresh_token', refresh_token: 'old' }),
    'InvalidHybrisTokenRemote',
  ],
  ['a cart that does not exist', async () => sendRequest('get', `${await createGuestCart()}0`), 'CartNotFound'],
  ['a wrong coupon', () => addVoucher('NONSENSE'), 'InvalidPromo'],
  ['an expired coupon', () => addVoucher('SPRING25'), 'ExpiredPromoCode'],
  [
    'an expired token',
    async () => {
      const cart = await createGuestCart();
      await scriptNextReply({ expiredToken: true });
      return sendRequest('get', cart);
    },
    'InvalidHybrisTokenRemote',
  ],
  [
    'a lost connection',
    async () => {
      const cart = await createGuestCart();
      await scriptNextReply({ drop: true });
      return sendRequest('get', cart);
    },
    'NetworkError',
  ],
  [
    'an answer that takes too long',
    async () => {
      const cart = await createGuestCart();
      await scriptNextReply({ delay: 500 });
      return sendRequest('get', cart, { timeout: 50 });
    },
    'RequestTimeout',
  ],
  ['invalid card data', () => sendRequest('post', vellsApiConfig().cybersourceFlexUrl, { data: {} }), 'FlexUnknown'],
])('determines the error type with the local back end: %s', async (_, send, errorType) => {
  client.removeHybrisAuthInfo();
  const failure: unknown = await send().then(
    () => undefined,
    (error: unknown) => error,
  );
  expect(failure).toBeInstanceOf(Error);
  expect(createAndLogVellsError(failure).errorType).toBe(errorType);
});
