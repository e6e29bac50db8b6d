import { inspect } from 'node:util';
import { environments, webAddress } from '@/env';
import { enterEnvironment } from '@/env/testing';
import { stage } from '@/platform/stage';
import { User } from '../user';
import { createAndLogVellsError, type VellsErrorType } from '.';

beforeEach(() => {
  stage.reset();
  enterEnvironment('vka_local');
});

const { apiDomain, apiPathPrefix } = environments.vka_local?.app.vells ?? { apiDomain: '', apiPathPrefix: '' };
const gateway = webAddress(apiDomain);
const commerceUrl = gateway + apiPathPrefix;
const cardServiceUrl = environments.vka_local?.app.cybersourceFlexUrl ?? '';

type Reply = { status?: number; data?: unknown; url?: string; message?: string; code?: string; raw?: string };

/** Creates an error with the same fields as an error of the HTTP client. */
const createFailedRequest = ({ status, data, url = `${commerceUrl}/vellUSSite`, raw = '', ...errorFields }: Reply) =>
  Object.assign(new Error(errorFields.message ?? `Request failed with status code ${status}`), {
    config: { url, method: 'get', headers: { 'x-zoz-uniqueid': 'VMA_1' } },
    request: { responseText: raw },
    response: status ? { status, data } : undefined,
    code: errorFields.code,
  });

const replyWithError = (error: object) => ({ status: 400, data: { errors: [error] } });
const replyWithDescription = (description: unknown) => ({ status: 400, data: { description } });

test.each<[string, Reply, VellsErrorType]>([
  ['an expired token', { status: 401, data: { error: 'Authentication denied.' } }, 'InvalidHybrisTokenRemote'],
  ['an expired token, named in the body', replyWithError({ type: 'InvalidTokenError' }), 'InvalidHybrisTokenRemote'],
  [
    'an expired token, named by the URL of its explanation',
    replyWithError({ type: 'https://docs.example/documentation/error/v1/errors/unauthorized' }),
    'InvalidHybrisTokenRemote',
  ],
  ['401 for another reason', { status: 401, data: { error: 'No' } }, 'Unexpected'],
  [
    '401 from another host',
    { status: 401, data: { error: 'Authentication denied.' }, url: 'https://x.y' },
    'Unexpected',
  ],
  ['a missing cart', replyWithDescription({ errors: [{ type: 'CartError', reason: 'notFound' }] }), 'CartNotFound'],
  [
    'a missing cart in the commerce platform’s own format',
    replyWithError({ type: 'CartError', reason: 'notFound' }),
    'CartNotFound',
  ],
  ['a refused password', { status: 400, data: { error_description: 'Bad credentials' } }, 'InvalidUsernamePassword'],
  [
    'a refused password from an older back end',
    { status: 501, data: { description: 'Bad User Credentials' } },
    'InvalidUsernamePassword',
  ],
  ['an account that exists', { status: 409, data: { ErrorCode: 50025 }, url: 'https://x.y' }, 'DuplicateUsername'],
  ['a code sent as text', { status: 409, data: { ErrorCode: '50025' } }, 'UnhandledErrorResponse'],
  [
    'the first code in the order of the body',
    { status: 400, data: { error_description: 'x', ErrorCode: 50022 } },
    'UnhandledErrorResponse',
  ],
  ['a code in a list', { status: 400, data: ['x', { Code: 301000 }] }, 'AccountWasCreated'],
  ['no stock', replyWithError({ type: 'InsufficientStockError' }), 'OutOfStock'],
  ['no stock to reserve', replyWithError({ error: { ErrorCode: 'EXTNInvRes' } }), 'OutOfStock'],
  ['any other coupon error', replyWithError({ message: 'coupon.strange' }), 'Unexpected'],
  ['a password that was used before', replyWithError({ message: 'updatePwd.existingPassword' }), 'UnusedPassword'],
  [
    'a gift card without a balance',
    replyWithError({ type: 'vuv.vkco.giftcard.facades.exception.GiftCardInvalidBalanceException' }),
    'GiftCardInvalidBalance',
  ],
  ['a failed payment', { status: 402, data: { status: 'PAYMENTFAILED', errorCode: 'Cancelled' } }, 'PaymentFailed'],
  ['a forbidden site', { status: 403 }, 'SiteForbidden'],
  ['the log-in page of a hotel', { status: 200, data: '<html>' }, 'NetworkErrorNoReport'],
  ['a missing page', { status: 404, data: '<html>' }, 'Unexpected'],
  [
    'a declined card',
    { ...replyWithDescription({ message: 'Do not honour' }), status: 500, url: cardServiceUrl },
    'FlexUnknown',
  ],
  ['a declined card without a reason', { status: 400, url: cardServiceUrl }, 'FlexUnknown'],
  ['a card service that is down', { status: 503, data: '<html>', url: cardServiceUrl }, 'Unexpected'],
  [
    'a card number in the wrong form',
    { ...replyWithDescription({ message: 'Invalid card number format' }), url: cardServiceUrl },
    'FlexInvalidCardNumberFormat',
  ],
  ['no connection', { message: 'Network Error' }, 'NetworkError'],
  ['no connection while a card is checked', { message: 'Network Error', url: cardServiceUrl }, 'NetworkError'],
  [
    'no connection on iOS',
    { message: 'Network Error', raw: 'The network connection was lost.' },
    'NetworkErrorNoReport',
  ],
  ['a time-out', { message: 'timeout of 1ms exceeded', code: 'ECONNABORTED' }, 'RequestTimeout'],
])('determines the error type: %s', (_, reply, errorType) => {
  expect(createAndLogVellsError({ devNote: 'API', error: createFailedRequest(reply) }).errorType).toBe(errorType);
});

test.each([
  ['vka_local', 'InvalidPromo'],
  ['vke_local', 'InvalidPromoCode'],
  ['merak_local', 'InvalidPromoCode'],
])('in %s, a wrong coupon has the error type %s', (edition, errorType) => {
  enterEnvironment(edition);
  const error = createFailedRequest(replyWithError({ message: 'coupon.invalid.code.provided' }));
  expect(createAndLogVellsError(error).errorType).toBe(errorType);
});

test('an error reply with status 200 is classified like a failed request', () => {
  const { config, request } = createFailedRequest({});
  const reply = { config, request, status: 200, data: { status: 'PAYMENTFAILED', errorCode: 'Cancelled' } };
  const { errorType, uiMessage } = createAndLogVellsError({ errorType: 'UnhandledErrorResponse', error: reply });
  expect([errorType, uiMessage]).toEqual(['TransactionCancelled', 'Transaction cancelled']);
});

test('crash reports do not contain the data of a successful but incomplete reply', () => {
  const { config, request } = createFailedRequest({});
  const member = { addresses: [{ line1: '1 Market Street', phone: '4155550101' }] };
  for (const error of [
    { config, request, status: 200, data: member },
    createFailedRequest({ status: 200, data: member }),
  ])
    createAndLogVellsError({ errorType: 'UnknownBody', devNote: 'Missing: uid', error });
  expect(stage.calls('crash', 'record')).toHaveLength(2);
  expect(inspect(stage.calls(), { depth: null, showHidden: true })).not.toMatch(/Market Street|4155550101/);
});

test('an error that is already classified is returned unchanged and not sent to the crash reports again', () => {
  const settled = createAndLogVellsError({ devNote: 'Missing: guid' });
  expect(settled.name).toBe('Error (Unexpected, Missing: guid)');
  expect(stage.calls('crash', 'record')).toHaveLength(1);
  const cancelled = new Error('RequestCancelled');
  for (const error of [settled, cancelled]) {
    expect(createAndLogVellsError(error)).toBe(error);
    expect(createAndLogVellsError({ devNote: 'again', error })).toBe(error);
  }
  expect(stage.calls('crash', 'record')).toHaveLength(1);
});

test.each<[string, unknown, boolean]>([
  ['a fault of the back end', createFailedRequest({ status: 500 }), true],
  ['a time-out', createFailedRequest({ code: 'ECONNABORTED' }), false],
  ['no stock', { errorType: 'OutOfStock' }, false],
  ['a thrown text', 'No way', true],
  ['nothing at all', undefined, true],
])('whether %s is sent to the crash reports: %s', (_, value, isReported) => {
  createAndLogVellsError(value);
  expect(stage.calls('crash', 'record')).toHaveLength(isReported ? 1 : 0);
});

test('the error’s name contains the URL without personal data', () => {
  User.setUser({ uid: 'ann@vell.example', customerId: 'c-1' });
  const url = `${commerceUrl}/vellUSSite/users/current/carts/00012345?fields=FULL`;
  const { name, x_zoz_uniqueid } = createAndLogVellsError({
    devNote: 'API',
    error: createFailedRequest({ status: 404, url }),
  });
  expect(name).toBe("404       'GET <apiBase>/vellUSSite/users/<uid>/carts/00012345' Error (Unexpected, API)");
  expect(x_zoz_uniqueid).toBe('VMA_1');
  const member = createFailedRequest({ status: 404, url: `${gateway}/mule/member/ann@vell.example/quiz/c-1` });
  expect(createAndLogVellsError(member).name).toContain('/mule/member/<uid>/quiz/<customerGuid>');
  User.logout();
});

test('shows the message of the caller if there is one, and otherwise why a card was declined', () => {
  const error = createFailedRequest({ ...replyWithDescription({ message: 'Do not honour' }), url: cardServiceUrl });
  expect(createAndLogVellsError({ error }).uiMessage).toMatch(/declined.*Do not honour/);
  expect(createAndLogVellsError({ error, uiMessageOverwrite: 'Ask your bank' }).uiMessage).toBe('Ask your bank');
});
