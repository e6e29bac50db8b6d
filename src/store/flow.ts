import { personHasGone, rememberPerson } from '@/core/person';
import { newest, type Question } from '@/core/waiting';
import type { KeyedRequestActions } from './scheme/keyed';
import type { MergeOptions } from './scheme/merge';
import type { Dispatch } from './scheme/record';
import type { RequestActions } from './scheme/requests';

/**
 * What a screen asks of the back end is a flow: it marks its request as started, calls, does what follows, marks the
 * request as done or failed, and hands the result or the error to its caller.
 *
 *   export const addCartItemChainActionCreator = flow({
 *     request: cartActionCreators.addCartItem,
 *     call: (entry: NewEntry) => vellsDataSource.cart.addCartItem(entry),
 *     result: (_reply, dispatch) => fetchCartChainActionCreator(dispatch),
 *     after: (_cart, dispatch, [{ variantCode }]) =>
 *       abandonmentActionCreators.setAbanonmentPDP(dispatch, removeAbandonmentPDP(variantCode)),
 *   });
 *
 *   const cart = await addCartItemChainActionCreator(dispatch, { variantCode, quantity: 1 });
 *
 * `call` gets what the caller gave, the later steps get it as a list. Write the steps in the order of this type: each
 * then knows the types of those before it.
 *
 * A flow ends with the person who has begun it: no later step happens to the next one, and the caller goes no further, as
 * the flow fails like something that was given up. Of several answers to the same request the slice keeps the newest.
 */
type Steps<Values extends unknown[], Reply, Result, Data extends object, Recovered> = {
  call: (...values: Values) => Reply | Promise<Reply>;
  /** Called at the start, and its result when `data` is to be stored: false for an answer that comes too late. */
  question?: (values: NoInfer<Values>) => Question['counts'];
  /** The flow itself ends the session, and goes on after that. */
  signsOut?: boolean;
  /** What the flow resolves with: the reply, if this is left out. The request stays pending until it is there. */
  result?: (reply: Reply, dispatch: Dispatch, values: NoInfer<Values>) => Result | Promise<Result>;
  /** The request is done, without data, before `result` runs, whose failure still fails it. */
  doneFirst?: boolean;
  /** What the slice stores. Without it, or if it gives nothing, the request only changes its status. */
  data?: (result: NoInfer<Result>, reply: Reply, values: NoInfer<Values>) => Partial<Data> | undefined;
  options?: (values: NoInfer<Values>) => MergeOptions<keyof Data & string>;
  /** Sent in place of the request's own done, such as the slice's `init` after an order. */
  done?: (dispatch: Dispatch) => unknown;
  /** What else follows the done. The flow waits for it. It is left out with data that came too late. */
  after?: (result: NoInfer<Result>, dispatch: Dispatch, values: NoInfer<Values>) => unknown;
  /** Makes a result of a failure, so that the flow only rejects when the person has gone. */
  recover?: (error: unknown) => Recovered;
};

async function run<Values extends unknown[], Reply, Result, Data extends object, Recovered>(
  steps: Steps<Values, Reply, Result, Data, Recovered>,
  request: RequestActions<Data>,
  { counts, isLast }: Question,
  dispatch: Dispatch,
  values: Values,
): Promise<Result | Recovered> {
  const { call, question, signsOut, result, doneFirst, data, options, done, after, recover } = steps;
  const isNewest = question?.(values) ?? counts;
  const isSamePerson = rememberPerson();
  const hasGone = () => !signsOut && !isSamePerson();
  request.start(dispatch);
  try {
    const reply = await call(...values);
    if (hasGone()) throw personHasGone();
    if (doneFirst) request.done(dispatch);
    const given = result ? await result(reply, dispatch, values) : (reply as unknown as Result);
    if (hasGone()) throw personHasGone();
    if (data && !isNewest()) {
      if (isLast()) request.done(dispatch);
      return given;
    }
    if (done) done(dispatch);
    else if (!doneFirst) request.done(dispatch, data?.(given, reply, values), options?.(values));
    await after?.(given, dispatch, values);
    if (hasGone()) throw personHasGone();
    return given;
  } catch (error) {
    if (hasGone()) {
      // The next person may have asked for it by now.
      if (isLast()) request.init(dispatch);
      throw personHasGone();
    }
    // Whoever has asked again hears of that.
    if (!data || isLast()) request.fail(dispatch, error);
    if (recover) return recover(error);
    throw error;
  }
}

export const flow = <Data extends object, Values extends unknown[], Reply, Result = Reply, Recovered = never>(
  steps: { request: RequestActions<Data> } & Steps<Values, Reply, Result, Data, Recovered>,
) => {
  const runs = newest();
  return (dispatch: Dispatch, ...values: Values): Promise<Result | Recovered> =>
    run(steps, steps.request, runs(), dispatch, values);
};

/** The same for one entry of a keyed slice: `fetchProduct(dispatch, hashId, productId)`. */
export const keyedFlow = <Data extends object, Values extends unknown[], Reply, Result = Reply, Recovered = never>(
  steps: { request: KeyedRequestActions<Data> } & Steps<Values, Reply, Result, Data, Recovered>,
) => {
  const runs = newest();
  return (dispatch: Dispatch, hashId: string, ...values: Values): Promise<Result | Recovered> => {
    const { init, start, done, fail } = steps.request;
    const request: RequestActions<Data> = {
      init: (send) => init(send, hashId),
      start: (send) => start(send, hashId),
      done: (send, data, options) => done(send, hashId, data, options),
      fail: (send, error) => fail(send, hashId, error),
    };
    return run(steps, request, runs(hashId), dispatch, values);
  };
};
