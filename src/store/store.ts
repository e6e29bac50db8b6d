import {
  applyMiddleware,
  combineReducers,
  legacy_createStore as createStore,
  type ReducersMapObject,
  type UnknownAction,
} from 'redux';
import { thunk } from 'redux-thunk';

export const GlobalDataActionType = 'UPDATE_GLOBAL';

export type GlobalData = { devMenuHidden?: boolean };

export const setGlobalData = (data: GlobalData) => ({ type: GlobalDataActionType, data });

/** State that belongs to no slice, such as whether the developer menu is hidden. */
const globalDataReducer = (state: GlobalData = {}, { type, data }: UnknownAction): GlobalData =>
  type === GlobalDataActionType ? { ...state, ...(data as GlobalData) } : state;

export function setupReducers<Reducers extends ReducersMapObject>(reducers: Reducers) {
  if ('global' in reducers) throw new Error('Reducer clashes with KEEL reducer on key [global]');
  return combineReducers({ ...reducers, global: globalDataReducer });
}

export const configureStore = <Reducers extends ReducersMapObject>(initialState: object = {}, reducers: Reducers) =>
  createStore(setupReducers(reducers), initialState, applyMiddleware(thunk));
