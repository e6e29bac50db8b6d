import { inspect } from 'node:util';
import { trackGenericError } from '@/core/analytics';
import { initializeStoryboard } from '@/core/analytics/replay';
import { credentialStore } from '@/core/credentialStore';
import type { VellsException } from '@/core/errors';
import { stage } from '@/platform/stage';
import { vellsDataSource } from '.';
import { keepCartInMemory } from './cartTesting';
import { member, withBackEnd } from './testing';

const { client, next, reset } = withBackEnd();
keepCartInMemory();
const { auth, cart, user } = vellsDataSource;

initializeStoryboard();
afterEach(() => jest.restoreAllMocks());

const passwords = { oldPassword: member.password, newPassword: 'MARK-new', confirmedNewPassword: 'MARK-new' };
const giftCard = { giftCardNumber: 'MARK-card', pin: 'MARK-pin' };

/** Each row has a name, the call, its route, the secrets that it sends, and the answer for a successful call. */
const callsWithSecrets: [string, () => Promise<unknown>, route: string, sent: object, answer: object | undefined][] = [
  ['signing in', () => auth.login(member), 'POST *oauth/token', member, undefined],
  [
    'changing the password',
    () => user.changePassword({ ...passwords, userId: 'sam' }),
    'PUT *password',
    passwords,
    undefined,
  ],
  [
    'paying with a saved card',
    () => cart.placeExpressOrder({ cvNumber: 'MARK-code' }),
    'POST *token/authorization',
    { cvNumber: 'MARK-code' },
    { allocatedOrderNumber: '1' },
  ],
  [
    'checking a gift card',
    () => cart.checkGiftCardBalance(giftCard),
    'POST *check-balance',
    giftCard,
    { giftCardBalance: 5 },
  ],
];

test.each(callsWithSecrets)('%s: no secret reaches logs or analytics', async (_, run, route, secrets, answer) => {
  await reset();
  await auth.login(member);
  await cart.fetchCart();
  stage.reset();
  const record = jest.spyOn(stage, 'record');
  const printed = (['log', 'warn', 'error'] as const).map((method) => jest.spyOn(console, method).mockImplementation());

  if (answer) await next({ route, body: answer });
  await run();
  // Some back ends repeat the request in their refusal, including its secrets.
  const refusal = {
    message: `Refused ?${new URLSearchParams({ ...secrets })}`,
    sent: secrets,
    headers: await client.userRequestHeaders(),
  };
  for (const trouble of [
    { status: 400, body: refusal },
    { status: 403, body: JSON.stringify(refusal) },
  ]) {
    await next({ route, ...trouble });
    const error: VellsException = await run().then(
      () => Promise.reject(new Error('It was to fail')),
      (failure) => failure,
    );
    console.error(error);
    await trackGenericError({ errorMessage: error.uiMessage, api: error.requestUrl, statusCode: error.responseStatus });
  }

  const kinds = new Set(record.mock.calls.map(([kind]) => kind));
  expect([...kinds]).toEqual(expect.arrayContaining(['crash', 'replay', 'analytics']));
  const everything = inspect([record.mock.calls, printed.map(({ mock }) => mock.calls)], {
    depth: null,
    showHidden: true,
  });
  const tokens = [client.getHybrisAccessToken(), await credentialStore.getRefreshToken()];
  for (const secret of ['MARK', member.password, ...tokens])
    expect(everything.split('\n').filter((line) => line.includes(String(secret)))).toEqual([]);
});
