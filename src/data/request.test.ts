import type { HttpResponse } from '@/platform/http';
import { getErrors, path, validateResponse } from './request';

test.each([
  ['a?b#c/d', '/orders/a%3Fb%23c%2Fd'],
  ['Ann B@example.com', '/orders/Ann%20B@example.com'],
  ['100000002', '/orders/100000002'],
])('path encodes %s as one segment', (code, address) => {
  expect(path`/orders/${code}`).toBe(address);
});

test('path refuses ".." as a value', () => {
  expect(() => path`/orders/${'..'}/cancel`).toThrow();
});

test.each([
  [[{ errorCode: 'Cancelled', status: 'PAYMENTFAILED' }], ['PAYMENTFAILED']],
  [{ Code: 5, ErrorCode: 7 }, [7]],
  [{ error_description: 'Bad credentials' }, ['Bad credentials']],
  ['ErrorCode', []],
  [[null, 3, {}], []],
  [undefined, []],
])('in %j, getErrors finds the codes %j', (body, codes) => {
  expect(getErrors(body)).toEqual(codes);
});

const createReply = (status: number, data: unknown) => ({ status, data }) as HttpResponse;

test.each([
  [createReply(201, { uid: 1 }), { allowedStatuses: [200], hasKeys: ['uid'] }, 'status not allowed'],
  [createReply(200, { ErrorCode: 7 }), { hasErrors: [7], hasKeys: ['uid'] }, 'has error codes in response'],
  [createReply(200, {}), { hasKeys: ['uid'] }, 'key missing'],
  [createReply(204, ''), { allowedStatuses: [204], hasKeys: ['uid'] }, 'key missing'],
])('the response %j breaks the rules %j', async (response, rules, reason) => {
  await expect(validateResponse(response, rules)).rejects.toMatchObject({
    devNote: `Validate Response - ${reason}`,
  });
});
