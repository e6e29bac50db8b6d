import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import { type HttpError, http } from '@/platform/http';
import { sendFromPhone } from './sendFromPhone';

type ReceivedRequest = { host?: string; url?: string; headers: IncomingMessage['headers']; body: string };

let origin: string;
let receivedRequest: ReceivedRequest;

const server = createServer(async (request, reply) => {
  const parts: string[] = [];
  for await (const part of request) parts.push(String(part));
  receivedRequest = { host: request.headers.host, url: request.url, headers: request.headers, body: parts.join('') };
  if (request.url === '/silence') return;
  if (request.url === '/broken') return request.socket.destroy();
  reply.writeHead(request.url === '/refused' ? 409 : 200, { 'content-type': 'application/json' }).end('{"code":7}');
});

beforeAll(async () => {
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening));
  origin = `http://shop.localhost:${(server.address() as AddressInfo).port}`;
});
afterAll(() => {
  server.closeAllConnections();
  server.close();
});

const errorOf = (request: Promise<unknown>): Promise<HttpError> =>
  request.then(
    () => Promise.reject(new Error('The request succeeded.')),
    (error) => error,
  );

test('requests to subdomains of "localhost" reach this machine', async () => {
  const reply = await http.create({ baseURL: origin, params: { key: 'a' } }).get('/path');
  expect(reply).toMatchObject({ status: 200, data: { code: 7 } });
  expect(`http://${receivedRequest.host}`).toBe(origin);
  expect(receivedRequest.url).toBe('/path?key=a');
});

test('encodes queries as the back ends expect them', async () => {
  const params = {
    include: ['a b', 'c'],
    filter: 'id:1,2$[x]',
    plus: '1+1&2',
    none: undefined,
    nothing: null,
    zero: 0,
  };
  await http.create().get(origin, { params });
  expect(receivedRequest.url).toBe('/?include[]=a+b&include[]=c&filter=id:1,2$[x]&plus=1%2B1%262&zero=0');
  await http.create().get(origin, { params, paramsSerializer: { serialize: () => 'own' } });
  expect(receivedRequest.url).toBe('/?own');
});

test.each([
  ['a record as JSON', { a: [1, undefined], b: undefined }, '{"a":[1,null]}', /^application\/json/],
  ['a text unchanged', 'a=1&b= 2 ', 'a=1&b= 2 ', /urlencoded/],
])('sends %s', async (_name, data, body, type) => {
  await http.create().post(origin, data, { headers: { 'User-Agent': 'App', 'X-None': null } });
  expect(receivedRequest.body).toBe(body);
  expect(receivedRequest.headers['content-type']).toMatch(type);
  expect(receivedRequest.headers['user-agent']).not.toBe('App');
  expect(receivedRequest.headers).not.toHaveProperty('x-none');
});

test('the error of a refused request contains the response', async () => {
  const error = await errorOf(http.create().get(`${origin}/refused`));
  expect(error).toMatchObject({ response: { status: 409, data: { code: 7 } }, config: { method: 'get' } });
});

test('a cancelled request, a timeout and a failed connection can be distinguished', async () => {
  const instance = http.create({ baseURL: origin });
  const cancelled = http.cancelSource();
  const waiting = errorOf(instance.get('/silence', { cancelToken: cancelled.token }));
  cancelled.cancel('RequestCancelled');
  expect((await waiting).message).toBe('RequestCancelled');
  expect(await errorOf(instance.get('/silence', { timeout: 50 }))).toMatchObject({ code: 'ECONNABORTED' });
  expect(await errorOf(instance.get('/broken'))).toMatchObject({ message: 'Network Error' });
  expect(await errorOf(http.create().get('http://localhost:1'))).toMatchObject({ message: 'Network Error' });
});

test('interceptors can turn failures into results, and can be removed', async () => {
  const instance = http.create({ baseURL: origin });
  const id = instance.interceptors.response.use(undefined, (error: HttpError) => error.message);
  expect(await instance.get('/broken')).toBe('Network Error');
  instance.interceptors.response.eject(id);
  await errorOf(instance.get('/broken'));
});

test('a phone sends requests to the developer’s computer, with the original host in a header', async () => {
  const instance = http.create({ baseURL: origin, adapter: sendFromPhone });
  const { host } = new URL(origin);
  await instance.get('/path', { params: { include: ['a b'] } });
  expect(receivedRequest.host).toBe(host.replace('shop.', ''));
  expect(receivedRequest).toMatchObject({ url: '/path?include[]=a+b', headers: { 'x-forwarded-host': host } });
  const error = await errorOf(instance.get('/refused'));
  // The error must contain the original address, by which callers recognise the service.
  expect(error).toMatchObject({ config: { baseURL: origin, url: '/refused' }, response: { status: 409 } });
});

test.each(['https://example.com/', 'http://localhost.example.com/', 'http://localhost@example.com/', '//example.com/'])(
  'the browser version sends nothing to %s',
  async (url) => {
    const warn = jest.spyOn(console, 'warn').mockImplementation();
    const mockAdapter = jest.fn();
    const error = await errorOf(http.create({ baseURL: origin, adapter: mockAdapter }).get(url));
    expect(error).toMatchObject({ message: 'Network Error', code: 'ERR_NETWORK' });
    expect(mockAdapter).not.toHaveBeenCalled();
    warn.mockRestore();
  },
);
