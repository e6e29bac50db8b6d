import type { UnknownAction } from 'redux';
import type { MergeOptions } from './merge';
import { apiInitialState, type Dispatch, type RequestNames, type SliceRecord } from './record';
import { parseActionType, reduceSliceRecord } from './requests';

/** One record per screen or product. Actions for an entry that does not exist are ignored. */
export type KeyedState<Data extends object, Key extends string = string> = Readonly<
  Record<string, SliceRecord<Data, Key>>
>;

export type KeyedRequestActions<Data extends object> = {
  init: (dispatch: Dispatch, hashId: string) => unknown;
  start: (dispatch: Dispatch, hashId: string) => unknown;
  done: (
    dispatch: Dispatch,
    hashId: string,
    data?: Partial<Data>,
    options?: MergeOptions<keyof Data & string>,
  ) => unknown;
  fail: (dispatch: Dispatch, hashId: string, error: unknown) => unknown;
};

export type KeyedSliceActions<Data extends object, Key extends string> = Readonly<
  Record<Key, KeyedRequestActions<Data>>
> & {
  initItem: (dispatch: Dispatch, hashId: string) => unknown;
  forceUpdateItem: (dispatch: Dispatch, hashId: string, data?: Partial<Data>, fullUpdate?: boolean) => unknown;
  removeItem: (dispatch: Dispatch, hashId: string) => unknown;
  removeAll: (dispatch: Dispatch) => unknown;
};

export function apiHashRequestActionCreators<Data extends object, Names extends RequestNames>(
  storePrefix: string,
  requestNames: Names,
) {
  const requests = Object.entries(requestNames).map(([key, name]): [string, KeyedRequestActions<Data>] => [
    key,
    {
      init: (dispatch, hashId) => dispatch({ type: `${storePrefix}__REQUEST_INIT__${name}`, hashId }),
      start: (dispatch, hashId) => dispatch({ type: `${storePrefix}__REQUEST_START__${name}`, hashId }),
      done: (dispatch, hashId, data, options) =>
        dispatch({ type: `${storePrefix}__REQUEST_DONE__${name}`, hashId, data, options }),
      fail: (dispatch, hashId, error) => dispatch({ type: `${storePrefix}__REQUEST_FAIL__${name}`, hashId, error }),
    },
  ]);
  return {
    ...Object.fromEntries(requests),
    initItem: (dispatch, hashId) => dispatch({ type: `${storePrefix}__INIT_ITEM`, hashId }),
    forceUpdateItem: (dispatch, hashId, data, fullUpdate) =>
      dispatch({ type: `${storePrefix}__FORCE_UPDATE_ITEM`, hashId, data, options: { fullUpdate } }),
    removeItem: (dispatch, hashId) => dispatch({ type: `${storePrefix}__REMOVE_ITEM`, hashId }),
    removeAll: (dispatch) => dispatch({ type: `${storePrefix}__REMOVE_ALL`, hashId: 'ALL' }),
  } as KeyedSliceActions<Data, keyof Names & string>;
}

export const apiHashInitialState = <Data extends object, Key extends string>(): KeyedState<Data, Key> => ({});

export function apiHashDefaultReducer<Data extends object, Names extends RequestNames>({
  state,
  action,
  storePrefix,
  requestNames,
  initialItemData,
}: {
  state: KeyedState<Data, keyof Names & string>;
  action: UnknownAction;
  storePrefix: string;
  requestNames: Names;
  initialItemData: Data;
}): KeyedState<Data, keyof Names & string> {
  const actionParts = parseActionType(action.type, storePrefix);
  if (!actionParts) return state;
  if (actionParts.kind === 'REMOVE_ALL') return apiHashInitialState();
  const { hashId } = action;
  if (typeof hashId !== 'string' || !hashId) return state;
  if (actionParts.kind === 'INIT_ITEM') return { ...state, [hashId]: apiInitialState(initialItemData, requestNames) };
  if (actionParts.kind === 'REMOVE_ITEM') {
    const { [hashId]: _removed, ...others } = state;
    return others;
  }
  const entry = Object.hasOwn(state, hashId) ? state[hashId] : undefined;
  if (!entry) {
    if (__DEV__) console.warn(`Api hash entry ${hashId} does not exist. Try init first.`);
    return state;
  }
  if (!actionParts.requestName && actionParts.kind !== 'FORCE_UPDATE_ITEM') return state;
  const changed = reduceSliceRecord(entry, actionParts, action, requestNames);
  return changed === entry ? state : { ...state, [hashId]: changed };
}
