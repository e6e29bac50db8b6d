import { rememberPerson } from '@/core/person';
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
 */
type Steps<Values extends unknown[], Reply, Result, Data extends object, Recovered> = {
  call: (...values: Values) => Reply | Promise<Reply>;
  /** What the flow resolves with: the reply, if this is left out. The request stays pending until it is there. */
  result?: (reply: Reply, dispatch: Dispatch, values: NoInfer<Values>) => Result | Promise<Result>;
  /** The request is done, without data, before `result` runs, whose failure still fails it. */
  doneFirst?: boolean;
  /** What the slice stores. Without it, or if it gives nothing, the request only changes its status. */
  data?: (result: NoInfer<Result>, reply: Reply, values: NoInfer<Values>) => Partial<Data> | undefined;
  options?: (values: NoInfer<Values>) => MergeOptions<keyof Data & string>;
  /** Sent in place of the request's own done, such as the slice's `init` after an order. */
  done?: (dispatch: Dispatch) => unknown;
  /** What else follows the done. The flow waits for it. */
  after?: (result: NoInfer<Result>, dispatch: Dispatch, values: NoInfer<Values>) => unknown;
  /** Makes a result of a failure, so that the flow never rejects. */
  recover?: (error: unknown) => Recovered;
};

async function run<Values extends unknown[], Reply, Result, Data extends object, Recovered>(
  { call, result, doneFirst, data, options, done, after, recover }: Steps<Values, Reply, Result, Data, Recovered>,
  request: RequestActions<Data>,
  dispatch: Dispatch,
  values: Values,
): Promise<Result | Recovered> {
  const isSamePerson = rememberPerson();
  request.start(dispatch);
  try {
    const reply = await call(...values);
    if (doneFirst) request.done(dispatch);
    const given = result ? await result(reply, dispatch, values) : (reply as unknown as Result);
    if (done) done(dispatch);
    else if (!doneFirst) request.done(dispatch, data?.(given, reply, values), options?.(values));
    await after?.(given, dispatch, values);
    return given;
  } catch (error) {
    // The next person has asked for nothing yet.
    if (isSamePerson()) request.fail(dispatch, error);
    else request.init(dispatch);
    if (recover) return recover(error);
    throw error;
  }
}

export const flow =
  <Data extends object, Values extends unknown[], Reply, Result = Reply, Recovered = never>(
    steps: { request: RequestActions<Data> } & Steps<Values, Reply, Result, Data, Recovered>,
  ) =>
  (dispatch: Dispatch, ...values: Values): Promise<Result | Recovered> =>
    run(steps, steps.request, dispatch, values);

/** The same for one entry of a keyed slice: `fetchProduct(dispatch, hashId, productId)`. */
export const keyedFlow =
  <Data extends object, Values extends unknown[], Reply, Result = Reply, Recovered = never>(
    steps: { request: KeyedRequestActions<Data> } & Steps<Values, Reply, Result, Data, Recovered>,
  ) =>
  (dispatch: Dispatch, hashId: string, ...values: Values): Promise<Result | Recovered> => {
    const { init, start, done, fail } = steps.request;
    const request: RequestActions<Data> = {
      init: (send) => init(send, hashId),
      start: (send) => start(send, hashId),
      done: (send, data, options) => done(send, hashId, data, options),
      fail: (send, error) => fail(send, hashId, error),
    };
    return run(steps, request, dispatch, values);
  };
