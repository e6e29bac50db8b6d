import type { UnknownAction } from 'redux';
import type { Dispatch } from './record';

export const customActionCreator =
  <Payload>(storePrefix: string, customType: string) =>
  (dispatch: Dispatch, payload?: Payload): unknown =>
    dispatch({ type: `${storePrefix}__${customType}`, payload });

export const isCustomAction = ({ type }: UnknownAction, storePrefix: string, customType: string) =>
  type === `${storePrefix}__${customType}`;

/** An action of a single slice. Its payload is stored in `field`, or passed to `change`. */
export type CustomActionRule<State> = {
  type: string;
  /** Set if the action type has the prefix of another slice. */
  prefix?: string;
} & (
  | { field: keyof State & string; change?: undefined }
  | { field?: undefined; change: (state: State, payload: never) => Partial<State> }
);

export type CustomActionRules<State> = Readonly<Record<string, CustomActionRule<State>>>;

type Payload<State, Entry> = Entry extends { change: (state: State, payload: infer Given) => unknown }
  ? Given
  : Entry extends { field: infer Field extends keyof State }
    ? State[Field]
    : never;

export type CustomActions<State, Table> = {
  readonly [Name in keyof Table]: (dispatch: Dispatch, payload?: Payload<State, Table[Name]>) => unknown;
};

export const customActionCreators = <State, Table extends CustomActionRules<State>>(
  storePrefix: string,
  customActions: Table,
) =>
  Object.fromEntries(
    Object.entries(customActions).map(([name, { type, prefix = storePrefix }]) => [
      name,
      customActionCreator(prefix, type),
    ]),
  ) as CustomActions<State, Table>;

/** Returns the new state, or `undefined` if the slice has no such custom action. */
export function reduceCustomAction<State>(
  state: State,
  action: UnknownAction,
  storePrefix: string,
  customActions: CustomActionRules<State>,
): State | undefined {
  const rule = Object.values(customActions).find(({ type, prefix = storePrefix }) =>
    isCustomAction(action, prefix, type),
  );
  if (!rule) return undefined;
  const changes = rule.change
    ? rule.change(state, action.payload as never)
    : ({ [rule.field]: action.payload } as Partial<State>);
  const isSame = Object.entries(changes).every(([field, value]) => Object.is(state[field as keyof State], value));
  return isSame ? state : { ...state, ...changes };
}
