import type { UnknownAction } from 'redux';
import { type CustomActionRules, customActionCreators, reduceCustomAction } from './custom';
import { apiHashDefaultReducer, apiHashInitialState, apiHashRequestActionCreators, type KeyedState } from './keyed';
import { apiInitialState, type RequestNames, type SliceRecord } from './record';
import { apiReducerDefaultRules, apiRequestActionCreators } from './requests';

type State<Data extends object, Names extends RequestNames, Fields> = SliceRecord<Data, keyof Names & string> & Fields;

type Slice<Data extends object, Names extends RequestNames, Fields, Table> = {
  prefix: string;
  requestNames: Names;
  /** The data at the start and after the slice's `init`. */
  data: Data;
  /** More fields of the state beside `data`, with their first values. The action `init` removes these fields. */
  fields?: Fields;
  customActions?: Table;
};

export const sliceActions = <
  Data extends object,
  Names extends RequestNames,
  Fields = unknown,
  Table extends CustomActionRules<State<Data, Names, Fields>> = Record<never, never>,
>({
  prefix,
  requestNames,
  customActions = {} as Table,
}: Slice<Data, Names, Fields, Table>) => ({
  ...apiRequestActionCreators<Data, Names>(prefix, requestNames),
  ...customActionCreators<State<Data, Names, Fields>, Table>(prefix, customActions),
});

export function sliceReducer<
  Data extends object,
  Names extends RequestNames,
  Fields = unknown,
  Table extends CustomActionRules<State<Data, Names, Fields>> = Record<never, never>,
>({ prefix, requestNames, data, fields, customActions = {} as Table }: Slice<Data, Names, Fields, Table>) {
  const initialState = { ...apiInitialState(data, requestNames), ...fields } as State<Data, Names, Fields>;
  return (state: State<Data, Names, Fields> | undefined = initialState, action: UnknownAction) =>
    reduceCustomAction(state, action, prefix, customActions) ??
    apiReducerDefaultRules({ state, action, storePrefix: prefix, requestNames, initialData: data });
}

/** Creates the actions and the reducer of a slice from one definition. */
export const createSlice = <
  Data extends object,
  Names extends RequestNames,
  Fields = unknown,
  Table extends CustomActionRules<State<Data, Names, Fields>> = Record<never, never>,
>(
  definition: Slice<Data, Names, Fields, Table>,
) => ({ actionCreators: sliceActions(definition), reducer: sliceReducer(definition) });

export const createKeyedSlice = <Data extends object, Names extends RequestNames>({
  prefix,
  requestNames,
  itemData,
}: {
  prefix: string;
  requestNames: Names;
  /** The data that each entry starts with. */
  itemData: Data;
}) => ({
  actionCreators: apiHashRequestActionCreators<Data, Names>(prefix, requestNames),
  reducer: (
    state: KeyedState<Data, keyof Names & string> = apiHashInitialState(),
    action: UnknownAction,
  ): KeyedState<Data, keyof Names & string> =>
    apiHashDefaultReducer({ state, action, storePrefix: prefix, requestNames, initialItemData: itemData }),
});

/** A slice without requests: only its own actions change it, and nothing resets it. */
export const createCustomSlice = <State extends object, Table extends CustomActionRules<State>>({
  prefix,
  initialState,
  customActions,
}: {
  prefix: string;
  initialState: State;
  customActions: Table;
}) => ({
  actionCreators: customActionCreators<State, Table>(prefix, customActions),
  reducer: (state: State = initialState, action: UnknownAction): State =>
    reduceCustomAction(state, action, prefix, customActions) ?? state,
});
