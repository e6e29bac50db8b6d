import type { VellsClient } from '@/core/client';
import { createAndLogVellsError, type VellsErrorType } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { endWithPerson } from '@/core/person';
import { runtime } from '@/core/runtime';
import { type Find, settled } from './outcome';
import { accessToken, renewToken } from './renewal';
import { type Request, send } from './request';

export { accountUrl, getErrors, orderPatience, path, publicHeaders, userHeaders } from './request';

/**
 * Everything that the app asks of a back end is a row. The first type lists the arguments, the second one is the reply:
 *
 *   export const updatePaymentInfoApiFactory = operation<[change: PaymentChange], PaymentInfo>({
 *     method: 'patch',
 *     url: (client, { paymentInfoId }) => client.getHybrisUrl() + path`/users/current/paymentdetails/${paymentInfoId}`,
 *     headers: userHeaders,
 *     body: (_client, { paymentDetails }) => paymentDetails,
 *     allowedStatuses: [200, 204],
 *   });
 *
 * A row is a factory: given the client it makes the function that people call. `group` does so for many at once.
 * What takes several requests calls several operations, so that a renewed token never repeats those that went well.
 */
type Row<Arguments extends unknown[], Reply, Result> = Request<Arguments, Reply> & {
  /** Has an expired token renewed and the request repeated once, unless this is false. */
  reloginOnUnauthorized?: boolean;
  /** For what changes something. */
  find?: Find<Arguments, Reply>;
} & ([Reply] extends [Result]
    ? { read?: Read<Arguments, Reply, Result> }
    : {
        /** Makes the result of a valid reply. It is not repeated, whatever it calls. */
        read: Read<Arguments, Reply, Result>;
      });

type Read<Arguments extends unknown[], Reply, Result> = (
  reply: Reply,
  client: VellsClient,
  ...values: Arguments
) => Result | Promise<Result>;

export const expiredTokenTypes: VellsErrorType[] = ['InvalidHybrisTokenLocal', 'InvalidHybrisTokenRemote'];

/** Makes every failure the app's own kind of error. */
export const withErrorHandler =
  <Arguments extends unknown[], Result>(
    run: (...values: Arguments) => Promise<Result>,
    client: VellsClient,
    { reloginOnUnauthorized = false } = {},
  ) =>
  async (...values: Arguments): Promise<Result> => {
    const token = accessToken(client);
    const checkPerson = endWithPerson();
    try {
      return await run(...values);
    } catch (failure) {
      const error = createAndLogVellsError({ devNote: 'API', error: failure });
      const canRenew = reloginOnUnauthorized && runtime.getState().appGlobal.isAppReady;
      if (!canRenew || !expiredTokenTypes.includes(error.errorType)) throw error;
      // A slow refusal may come after others have had the token renewed.
      if (accessToken(client) === token) await renewToken(client);
      checkPerson();
    }
    return run(...values);
  };

export const operation = <Arguments extends unknown[], Reply, Result = Reply>(row: Row<Arguments, Reply, Result>) => {
  const { find, reloginOnUnauthorized = true } = row;
  const settle = find && settled(find);
  return (client: VellsClient) => {
    const request = withErrorHandler((...values: Arguments) => send(client, row, ...values), client, {
      reloginOnUnauthorized,
    });
    return withErrorHandler(async (...values: Arguments): Promise<Result> => {
      const reply = await (settle ? settle(client, request, ...values) : request(...values));
      return row.read ? row.read(reply, client, ...values) : (reply as unknown as Result);
    }, client);
  };
};

/** An operation that only has to be done: whatever is answered, nobody reads it. */
export const command = <Arguments extends unknown[]>(row: Omit<Row<Arguments, unknown, void>, 'expects' | 'read'>) =>
  operation<Arguments, unknown, void>({ ...row, expects: 'anything', read: ignore });

type Factories = Record<string, (client: VellsClient) => unknown>;

/** Named operations, or named groups of them, made together. */
export const group =
  <Members extends Factories>(members: Members) =>
  (client: VellsClient) =>
    Object.fromEntries(Object.entries(members).map(([name, make]) => [name, make(client)])) as {
      [Name in keyof Members]: ReturnType<Members[Name]>;
    };
