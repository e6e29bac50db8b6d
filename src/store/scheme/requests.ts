import type { UnknownAction } from 'redux';
import { type MergeOptions, pureMergeReducer } from './merge';
import { ApiRequestStatus, apiInitialState, type Dispatch, type RequestNames, type SliceRecord } from './record';

type Options<Data> = MergeOptions<keyof Data & string>;

/** The actions of one request. Each creator dispatches one action and returns what the dispatch returns. */
export type RequestActions<Data extends object> = {
  init: (dispatch: Dispatch) => unknown;
  start: (dispatch: Dispatch) => unknown;
  done: (dispatch: Dispatch, data?: Partial<Data>, options?: Options<Data>) => unknown;
  fail: (dispatch: Dispatch, error: unknown) => unknown;
};

export type SliceActions<Data extends object, Key extends string> = Readonly<Record<Key, RequestActions<Data>>> & {
  init: (dispatch: Dispatch) => unknown;
  forceUpdate: (dispatch: Dispatch, data?: Partial<Data>, options?: Options<Data>) => unknown;
};

export function apiRequestActionCreators<Data extends object, Names extends RequestNames>(
  storePrefix: string,
  requestNames: Names,
) {
  const requests = Object.entries(requestNames).map(([key, name]): [string, RequestActions<Data>] => [
    key,
    {
      init: (dispatch) => dispatch({ type: `${storePrefix}__REQUEST_INIT__${name}` }),
      start: (dispatch) => dispatch({ type: `${storePrefix}__REQUEST_START__${name}` }),
      done: (dispatch, data, options) => dispatch({ type: `${storePrefix}__REQUEST_DONE__${name}`, data, options }),
      fail: (dispatch, error) => dispatch({ type: `${storePrefix}__REQUEST_FAIL__${name}`, error }),
    },
  ]);
  return {
    ...Object.fromEntries(requests),
    init: (dispatch) => dispatch({ type: `${storePrefix}__INIT` }),
    forceUpdate: (dispatch, data, options) => dispatch({ type: `${storePrefix}__FORCE_UPDATE`, data, options }),
  } as SliceActions<Data, keyof Names & string>;
}

/**
 * Returns the two parts of an action type after the slice's prefix, or `undefined` if the action is for another slice.
 */
export function parseActionType(type: string, storePrefix: string) {
  if (!type.startsWith(`${storePrefix}__`)) return undefined;
  const [kind = '', requestName = ''] = type.slice(storePrefix.length + 2).split('__');
  return { kind, requestName };
}

/** Returns the record of a slice, or of one entry in a keyed slice, after an action of a request or a `forceUpdate`. */
export function reduceSliceRecord<State extends SliceRecord<object>>(
  state: State,
  { kind, requestName }: { kind: string; requestName: string },
  { data, options, error }: UnknownAction,
  requestNames: RequestNames,
): State {
  const withData = (record: State): State =>
    data === undefined
      ? record
      : {
          ...record,
          data: pureMergeReducer(record.data, data as object, {
            ...(options as MergeOptions | undefined),
            excludedKeys: Object.keys(requestNames),
          }),
          initialDataReady: true,
          dataUpdatedAt: Date.now(),
        };
  if (!requestName) return withData(state);

  const key = Object.keys(requestNames).find((key) => requestNames[key] === requestName);
  if (key === undefined) return state;
  const withStatus = (status: ApiRequestStatus, failure?: { error: unknown }): State => {
    const requests = { ...state.requests, [key]: { status, statusChangedAt: Date.now(), ...failure } };
    const isAny = (expectedStatus: ApiRequestStatus) =>
      Object.values(requests).some(({ status }) => status === expectedStatus);
    return {
      ...state,
      requests,
      hasErrorRequest: isAny(ApiRequestStatus.Error),
      hasPendingRequest: isAny(ApiRequestStatus.Pending),
    };
  };
  switch (kind) {
    case 'REQUEST_INIT':
      return withStatus(ApiRequestStatus.Initial);
    case 'REQUEST_START':
      return withStatus(ApiRequestStatus.Pending);
    case 'REQUEST_DONE':
      return withData(withStatus(ApiRequestStatus.Success));
    case 'REQUEST_FAIL':
      return withStatus(ApiRequestStatus.Error, { error });
    default:
      return state;
  }
}

export function apiReducerDefaultRules<State extends SliceRecord<object>>({
  state,
  action,
  storePrefix,
  requestNames,
  initialData,
}: {
  state: State;
  action: UnknownAction;
  storePrefix: string;
  requestNames: RequestNames;
  initialData: object;
}): State {
  const actionParts = parseActionType(action.type, storePrefix);
  if (!actionParts) return state;
  if (actionParts.requestName || actionParts.kind === 'FORCE_UPDATE')
    return reduceSliceRecord(state, actionParts, action, requestNames);
  return actionParts.kind === 'INIT' ? (apiInitialState(initialData, requestNames) as unknown as State) : state;
}
