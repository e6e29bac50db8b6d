import { request } from 'node:http';
import type { BaseStore } from '../../src/records/baseStore.ts';
import { type BackEnd, startBackEnd } from '../server.ts';
import { Phone } from '../testing.ts';

let backEnd: BackEnd;
let phone: Phone;
beforeAll(async () => {
  backEnd = await startBackEnd();
  phone = new Phone(backEnd);
});
afterAll(() => backEnd.close());
beforeEach(() => phone.control({ reset: true }));

const baseStorePath = '/vma/commerce/v1/vellUSSite/basestores/vellUSBaseStore';
const readBaseStore = () => phone.sendRequest<BaseStore>('GET', baseStorePath);

/**
 * Sends a request with headers that a browser sets by itself, such as `origin`. Returns the status and the headers of
 * the reply.
 */
const requestWithHeaders = (headers: Record<string, string>, method = 'GET') =>
  new Promise<{ status?: number; headers: Record<string, unknown> }>((resolve, reject) => {
    request(`${backEnd.origin}${baseStorePath}`, { method, headers }, (response) => {
      response.resume();
      resolve({ status: response.statusCode, headers: response.headers });
    })
      .on('error', reject)
      .end();
  });

test('a page from this machine can send requests with all headers that its preflight request names', async () => {
  const origin = 'http://localhost:8081';
  const preflightHeaders = {
    origin,
    'access-control-request-method': 'GET',
    'access-control-request-headers': 'user_token,region',
  };
  expect(await requestWithHeaders(preflightHeaders, 'OPTIONS')).toMatchObject({
    status: 204,
    headers: { 'access-control-allow-origin': origin, 'access-control-allow-headers': 'user_token,region' },
  });
});

test.each([
  ['a page of another website', { origin: 'https://evil.example' }],
  ['a page of a website with a similar name', { origin: 'http://localhost.evil.example' }],
  ['another host name that leads to this machine', { host: 'evil.example' }],
  ['another host name with a forged header', { host: 'evil.example', 'x-forwarded-host': 'localhost' }],
])('the back end refuses %s', async (_, headers) => {
  const { status, headers: answered } = await requestWithHeaders(headers as Record<string, string>);
  expect(status).toBe(403);
  expect(answered).not.toHaveProperty('access-control-allow-origin');
});

test('scripted replies are sent once, in the given sequence, and only for their route', async () => {
  await phone.control({
    next: [
      { route: 'GET *basestores/*', status: 503, body: { message: 'Closed' } },
      { route: 'GET *basestores/*', expiredToken: true },
      { route: 'POST *', status: 500 },
    ],
  });
  expect(await readBaseStore()).toEqual({ status: 503, body: { message: 'Closed' } });
  expect(await readBaseStore()).toMatchObject({ status: 401, body: { errors: [{ type: 'InvalidTokenError' }] } });
  expect((await readBaseStore()).status).toBe(200);
});

test('a phone uses one host name for all sites, and names the site in a header', async () => {
  await phone.sendRequest('GET', '/anything', { headers: { 'x-forwarded-host': 'reviews.localhost:4010' } });
  expect((await phone.control({})).log).toMatchObject([{ site: 'reviews', path: '/anything' }]);
});

test('a script can close the connection without a reply', async () => {
  await phone.control({ next: { route: 'GET *', drop: true } });
  await expect(readBaseStore()).rejects.toThrow('socket hang up');
  expect((await readBaseStore()).status).toBe(200);
});

test('the log contains all requests until a reset', async () => {
  await phone.sendRequest('POST', '/nowhere', { query: { lang: 'en_US' }, body: { a: 1 } });
  const entry = { method: 'POST', site: '', path: '/nowhere', query: 'lang=en_US', body: { a: 1 }, status: 404 };
  expect((await phone.control({})).log).toEqual([entry]);
  expect((await phone.control({ reset: true })).log).toEqual([]);
});

test('the clock can be moved forward, and a reset restores the real time', async () => {
  const hour = 3_600_000;
  const before = Date.now();
  expect((await phone.control({ advance: hour })).now).toBeGreaterThanOrEqual(before + hour);
  expect((await phone.control({ reset: true })).now).toBeLessThan(before + hour);
});

test('a request body that is not a JSON object is refused', async () => {
  const { status } = await phone.sendRequest('POST', '/vma/commerce/v1/mostsearched', { body: 'only a text' });
  expect(status).toBe(400);
});

test.each(['//', '/%E0%A4%A'])(
  'the invalid address %s is refused, and the next request is answered',
  async (address) => {
    expect((await phone.sendRequest('GET', address)).status).toBe(400);
    expect((await readBaseStore()).status).toBe(200);
  },
);

test('a request with an unknown field is refused, and the console names the field', async () => {
  const log = jest.spyOn(console, 'error').mockImplementation(() => {});
  await phone.becomeGuest();
  const { status } = await phone.sendRequest('GET', baseStorePath, { query: { fields: 'FULL', colour: 'blue' } });
  expect(status).toBe(400);
  expect(log).toHaveBeenCalledWith(expect.stringMatching(/basestores.* colour$/));
  log.mockRestore();
});

test('a request without the headers of the app is refused', async () => {
  expect((await phone.sendRequest('GET', baseStorePath, { headers: { region: undefined } })).status).toBe(400);
});
