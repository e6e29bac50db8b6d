import { createPersonChangedError, rememberPerson } from '@/core/person';
import { createRaceGuard, type GuardedRequest } from '@/core/waiting';
import type { KeyedRequestActions } from './scheme/keyed';
import type { MergeOptions } from './scheme/merge';
import type { Dispatch } from './scheme/record';
import type { RequestActions } from './scheme/requests';

/**
 * Screens call the back end through flows. A flow marks its request as started, sends it, runs the follow-up steps,
 * marks the request as done or failed, and passes the result or the error to the caller.
 *
 *   export const addFavoriteChainActionCreator = flow({
 *     request: favoritesActionCreators.addFavorite,
 *     call: (productCode: string) => vellsDataSource.favorites.addFavorite({ productCode }),
 *     result: updateAfterAddition(fetchFavoritesChainActionCreator),
 *     after: (_favorites, dispatch, [productCode]) =>
 *       abandonmentActionCreators.setAbanonmentPDP(dispatch, removeAbandonmentPDP(productCode)),
 *   });
 *
 *   const favorites = await addFavoriteChainActionCreator(dispatch, productCode);
 *
 * `call` gets the caller's arguments, and the later steps get them as an array. Write the steps in the same sequence as
 * in this type, so that TypeScript can infer the types of each step from the steps before it.
 *
 * If the member logs out or another member signs in before a flow has finished, the later steps do not run, and the
 * flow rejects as if the shopper had cancelled. If the same request runs several times at once, the slice keeps the
 * newest answer.
 */
type FlowSteps<Values extends unknown[], Reply, Result, Data extends object, Recovered> = {
  call: (...values: Values) => Reply | Promise<Reply>;
  /**
   * Called when the flow starts. Before the flow stores `data`, it asks the returned function whether the answer is
   * still up to date.
   */
  raceGuard?: (values: NoInfer<Values>) => GuardedRequest['acceptAnswer'];
  /** Set if the flow itself ends the session and must continue afterwards. */
  signsOut?: boolean;
  /**
   * Returns the value to which the flow resolves. Without this step, the flow resolves to the reply. The request stays
   * pending until this step has finished.
   */
  result?: (reply: Reply, dispatch: Dispatch, values: NoInfer<Values>) => Result | Promise<Result>;
  /**
   * If true, the request is marked as done, without data, before `result` runs. If `result` fails, the request is then
   * marked as failed.
   */
  isDoneBeforeResult?: boolean;
  /**
   * Returns the data that the slice stores. If this step is missing or returns nothing, only the status of the request
   * changes.
   */
  data?: (result: NoInfer<Result>, reply: Reply, values: NoInfer<Values>) => Partial<Data> | undefined;
  options?: (values: NoInfer<Values>) => MergeOptions<keyof Data & string>;
  /**
   * Dispatches another action in place of the request's "done" action. An order, for example, dispatches the slice's
   * `init`.
   */
  done?: (dispatch: Dispatch) => unknown;
  /** Runs after the "done" action. The flow waits until this step has finished. Skipped if the data is outdated. */
  after?: (result: NoInfer<Result>, dispatch: Dispatch, values: NoInfer<Values>) => unknown;
  /** Converts a failure to a result. The flow then rejects only if the signed-in member has changed. */
  recover?: (error: unknown) => Recovered;
};

async function runFlow<Values extends unknown[], Reply, Result, Data extends object, Recovered>(
  steps: FlowSteps<Values, Reply, Result, Data, Recovered>,
  request: RequestActions<Data>,
  { acceptAnswer, isLatest }: GuardedRequest,
  dispatch: Dispatch,
  values: Values,
): Promise<Result | Recovered> {
  const { call, raceGuard, signsOut, result, isDoneBeforeResult, data, options, done, after, recover } = steps;
  const isNewest = raceGuard?.(values) ?? acceptAnswer;
  const isSamePerson = rememberPerson();
  const hasPersonChanged = () => !signsOut && !isSamePerson();
  request.start(dispatch);
  try {
    const reply = await call(...values);
    if (hasPersonChanged()) throw createPersonChangedError();
    if (isDoneBeforeResult) request.done(dispatch);
    const flowResult = result ? await result(reply, dispatch, values) : (reply as unknown as Result);
    if (hasPersonChanged()) throw createPersonChangedError();
    if (data && !isNewest()) {
      if (isLatest()) request.done(dispatch);
      return flowResult;
    }
    if (done) done(dispatch);
    else if (!isDoneBeforeResult) request.done(dispatch, data?.(flowResult, reply, values), options?.(values));
    await after?.(flowResult, dispatch, values);
    if (hasPersonChanged()) throw createPersonChangedError();
    return flowResult;
  } catch (error) {
    if (hasPersonChanged()) {
      // If the next person has started the same request by now, the status belongs to that request and must stay.
      if (isLatest()) request.init(dispatch);
      throw createPersonChangedError();
    }
    // If a flow with `data` has started again, only the outcome of the newer run counts. Without `data`, every failure
    // counts.
    if (!data || isLatest()) request.fail(dispatch, error);
    if (recover) return recover(error);
    throw error;
  }
}

export const flow = <Data extends object, Values extends unknown[], Reply, Result = Reply, Recovered = never>(
  steps: { request: RequestActions<Data> } & FlowSteps<Values, Reply, Result, Data, Recovered>,
) => {
  const registerRun = createRaceGuard();
  return (dispatch: Dispatch, ...values: Values): Promise<Result | Recovered> =>
    runFlow(steps, steps.request, registerRun(), dispatch, values);
};

/** Like `flow`, but for one entry of a keyed slice: `fetchProduct(dispatch, hashId, productId)`. */
export const keyedFlow = <Data extends object, Values extends unknown[], Reply, Result = Reply, Recovered = never>(
  steps: { request: KeyedRequestActions<Data> } & FlowSteps<Values, Reply, Result, Data, Recovered>,
) => {
  const registerRun = createRaceGuard();
  return (dispatch: Dispatch, hashId: string, ...values: Values): Promise<Result | Recovered> => {
    const { init, start, done, fail } = steps.request;
    const actions: RequestActions<Data> = {
      init: (send) => init(send, hashId),
      start: (send) => start(send, hashId),
      done: (send, data, options) => done(send, hashId, data, options),
      fail: (send, error) => fail(send, hashId, error),
    };
    return runFlow(steps, actions, registerRun(hashId), dispatch, values);
  };
};
