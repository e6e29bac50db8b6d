import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { inspect } from 'node:util';
import { stage } from '@/platform/stage';
import { segmentClient, trackGenericError } from './analytics';
import { initializeStoryboard } from './analytics/replay';
import { initNewRelic } from './crashReporting';
import { createAndLogVellsError } from './errors';
import { KLNetwork } from './network';

const network = new KLNetwork();
const headers = { user_token: 'MARK-token', client_secret: 'MARK-client', Authorization: 'Bearer MARK-bearer' };
let server: Server;
let serverUrl: string;

initializeStoryboard();

// The server repeats the request in its reply, as some back ends do when they refuse a request.
beforeAll(async () => {
  server = createServer(async (request, response) => {
    let body = '';
    for await (const part of request) body += part;
    response.writeHead(request.url?.includes('accepted') ? 200 : 500, { 'Content-Type': 'application/json' });
    response.end(
      JSON.stringify({ message: `Refused ${request.url}`, sent: body && JSON.parse(body), ...request.headers }),
    );
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  serverUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterEach(() => jest.restoreAllMocks());
afterAll(() => new Promise((resolve) => server.close(resolve)));

const passwords = { oldPassword: 'MARK-old', newPassword: 'MARK-new', confirmedNewPassword: 'MARK-new' };
const card = { cvNumber: 'MARK-cv', cardNumber: '4111111111111111' };
const giftCard = { giftCardNumber: 'MARK-gift-card', pin: 'MARK-pin' };

test.each([
  ['signing in', () => network.post(`${serverUrl}/token`, { username: 'a', password: 'MARK-password' }, { headers })],
  ['changing the password', () => network.put(`${serverUrl}/password`, undefined, { params: passwords, headers })],
  ['paying with a saved card', () => network.post(`${serverUrl}/authorization`, card, { params: card, headers })],
  ['checking a gift card', () => network.post(`${serverUrl}/check-balance`, giftCard, { headers })],
  ['a link that resets the password', () => network.get(`${serverUrl}/pwreset?token=MARK-reset`)],
  ['a reply that is refused', () => network.post(`${serverUrl}/accepted?token=MARK-reset`, giftCard, { headers })],
])('%s: no secret appears in logs, crash reports or analytics', async (_, send) => {
  stage.reset();
  const record = jest.spyOn(stage, 'record');
  const printed = (['log', 'warn', 'error'] as const).map((method) => jest.spyOn(console, method).mockImplementation());

  const failure: unknown = await send().catch((error: unknown) => error);
  const error = createAndLogVellsError({ devNote: `Failed: ${serverUrl}/pwreset?token=MARK-note`, error: failure });
  console.error(error);
  await trackGenericError({ errorMessage: error.uiMessage, api: error.requestUrl, statusCode: error.responseStatus });
  await segmentClient.track('Opened', { url: 'vell://app/pwreset?token=MARK-link', ...giftCard });

  const kinds = new Set(record.mock.calls.map(([kind]) => kind));
  expect([...kinds]).toEqual(expect.arrayContaining(['crash', 'replay', 'analytics']));
  const everything = inspect([record.mock.calls, printed.map(({ mock }) => mock.calls)], {
    depth: null,
    showHidden: true,
  });
  expect(everything.match(/.*(MARK|4111111).*/g)).toBeNull();
});

test('the crash agent does not record request bodies', () => {
  stage.reset();
  initNewRelic({ ios: 'A', android: 'B' }, '6.10.1');
  const [start] = stage.calls('crash', 'start');
  expect(start?.args).toEqual([expect.objectContaining({ crashReporting: true, requestBodies: false })]);
});
