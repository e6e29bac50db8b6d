import type { VellsClient } from '@/core/client';
import { createAndLogVellsError, type VellsErrorType } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { createPersonGuard } from '@/core/person';
import { runtime } from '@/core/runtime';
import { type LostAnswerRecovery, withLostAnswerRecovery } from './outcome';
import { getAccessToken, renewToken } from './renewal';
import { type Request, sendRequest } from './request';

export { accountUrl, getErrors, orderTimeout, path, publicHeaders, userHeaders } from './request';

/**
 * Nearly every request to a back end is defined as an operation. The first type lists the arguments, the second one is
 * the reply:
 *
 *   export const updatePaymentInfoApiFactory = operation<[change: PaymentChange], PaymentInfo>({
 *     method: 'patch',
 *     url: (client, { paymentInfoId }) => client.getHybrisUrl() + path`/users/current/paymentdetails/${paymentInfoId}`,
 *     headers: userHeaders,
 *     body: (_client, { paymentDetails }) => paymentDetails,
 *     allowedStatuses: [200, 204],
 *   });
 *
 * An operation is a factory: given the client, it returns the function to call. `combineFactories` does this for many
 * at once. For several requests in a row, call several operations: a token renewal then repeats only the one that
 * failed.
 */
type OperationDefinition<Arguments extends unknown[], Reply, Result> = Request<Arguments, Reply> & {
  /** Unless this is false, an expired token is renewed and the request is retried once. */
  reloginOnUnauthorized?: boolean;
  /** For requests that change something: finds out after a lost answer whether the change was made. */
  recoverLostAnswer?: LostAnswerRecovery<Arguments, Reply>;
} & ([Reply] extends [Result]
    ? { read?: ReplyConverter<Arguments, Reply, Result> }
    : {
        /**
         * Converts a valid reply to the result. If it sends requests, use operations for them, because `read` is not
         * repeated after a token renewal.
         */
        read: ReplyConverter<Arguments, Reply, Result>;
      });

type ReplyConverter<Arguments extends unknown[], Reply, Result> = (
  reply: Reply,
  client: VellsClient,
  ...values: Arguments
) => Result | Promise<Result>;

export const expiredTokenTypes: VellsErrorType[] = ['InvalidHybrisTokenLocal', 'InvalidHybrisTokenRemote'];

/**
 * Converts failures to the app's own error type, except for cancelled requests. With `reloginOnUnauthorized`, also
 * renews an expired token and runs once more.
 */
export const withErrorHandler =
  <Arguments extends unknown[], Result>(
    run: (...values: Arguments) => Promise<Result>,
    client: VellsClient,
    { reloginOnUnauthorized = false } = {},
  ) =>
  async (...values: Arguments): Promise<Result> => {
    const token = getAccessToken(client);
    const checkPerson = createPersonGuard();
    try {
      return await run(...values);
    } catch (failure) {
      const error = createAndLogVellsError({ devNote: 'API', error: failure });
      const canRenew = reloginOnUnauthorized && runtime.getState().appGlobal.isAppReady;
      if (!canRenew || !expiredTokenTypes.includes(error.errorType)) throw error;
      // A slow 401 may arrive after another call has renewed the token. Then the token must not be renewed again.
      if (getAccessToken(client) === token) await renewToken(client);
      checkPerson();
    }
    return run(...values);
  };

export const operation = <Arguments extends unknown[], Reply, Result = Reply>(
  definition: OperationDefinition<Arguments, Reply, Result>,
) => {
  const { recoverLostAnswer: find, reloginOnUnauthorized = true } = definition;
  const sendWithRecovery = find && withLostAnswerRecovery(find);
  return (client: VellsClient) => {
    const request = withErrorHandler((...values: Arguments) => sendRequest(client, definition, ...values), client, {
      reloginOnUnauthorized,
    });
    return withErrorHandler(async (...values: Arguments): Promise<Result> => {
      const reply = await (sendWithRecovery ? sendWithRecovery(client, request, ...values) : request(...values));
      return definition.read ? definition.read(reply, client, ...values) : (reply as unknown as Result);
    }, client);
  };
};

/** An operation without a result: the body of the answer is ignored. */
export const command = <Arguments extends unknown[]>(
  definition: Omit<OperationDefinition<Arguments, unknown, void>, 'expects' | 'read'>,
) => operation<Arguments, unknown, void>({ ...definition, expects: 'anything', read: ignore });

type Factories = Record<string, (client: VellsClient) => unknown>;

/** Creates several named operations, or groups of them, at once. */
export const combineFactories =
  <Members extends Factories>(members: Members) =>
  (client: VellsClient) =>
    Object.fromEntries(Object.entries(members).map(([name, make]) => [name, make(client)])) as {
      [Name in keyof Members]: ReturnType<Members[Name]>;
    };
