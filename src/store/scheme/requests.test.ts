import type { UnknownAction } from 'redux';
import { pureMergeReducer } from './merge';
import { ApiRequestStatus } from './record';
import { createSlice } from './slice';

type Data = { items?: object[]; name?: string; total?: number; fetchBag?: string };

const { actionCreators, reducer } = createSlice({
  prefix: 'BAG',
  requestNames: { fetchBag: 'FETCH_BAG', addItem: 'ADD_ITEM' },
  data: { total: 0 } as Data,
  fields: { mode: 'express' } as { mode?: string },
  customActions: { setMode: { type: 'SET_MODE', field: 'mode' } },
});
type State = ReturnType<typeof reducer>;

const initialState = reducer(undefined, { type: '@@start' });
let state: State;
const dispatch = (action: UnknownAction) => {
  state = reducer(state, action);
};
const { fetchBag, addItem, forceUpdate, init, setMode } = actionCreators;

beforeEach(() => {
  state = initialState;
});

test('a request goes from pending to done or failed, and `hasPendingRequest` covers all requests', () => {
  fetchBag.start(dispatch);
  addItem.start(dispatch);
  fetchBag.done(dispatch, { name: 'mine' });
  expect(state).toMatchObject({ hasPendingRequest: true, hasErrorRequest: false, initialDataReady: true });
  addItem.fail(dispatch, 'gone');
  expect(state).toMatchObject({ hasPendingRequest: false, hasErrorRequest: true, data: { name: 'mine', total: 0 } });
  expect(state.requests.addItem).toMatchObject({ status: ApiRequestStatus.Error, error: 'gone' });
  addItem.start(dispatch);
  expect(state.requests.addItem.error).toBeUndefined();
  addItem.init(dispatch);
  expect(state).toMatchObject({ hasPendingRequest: false, hasErrorRequest: false });
});

test('a "done" action without data changes only the request', () => {
  fetchBag.done(dispatch);
  expect(state.requests.fetchBag.status).toBe(ApiRequestStatus.Success);
  expect(state).toMatchObject({ initialDataReady: false, data: initialState.data });
});

test('only a full update removes missing keys, and can change a data field that has the name of a request', () => {
  forceUpdate(dispatch, { name: 'mine', fetchBag: 'old' }, { fullUpdate: true });
  expect(state.data).toEqual({ name: 'mine', fetchBag: 'old' });
  forceUpdate(dispatch, { total: 1, fetchBag: 'new' });
  expect(state.data).toEqual({ name: 'mine', total: 1, fetchBag: 'old' });
});

test('a further page is appended only if the action says so', () => {
  const page = (at: number) => ({ items: [{ at }, { code: 'moved' }] });
  const more = { oldListToAppend: ['items' as const] };
  fetchBag.done(dispatch, page(0), more);
  fetchBag.done(dispatch, page(1), more);
  expect(state.data.items).toEqual([{ at: 0 }, { code: 'moved' }, { at: 1 }]);
  fetchBag.done(dispatch, page(2));
  expect(state.data.items).toEqual([{ at: 2 }, { code: 'moved' }]);
});

test('unchanged parts of an answer stay the same objects', () => {
  const items = (quantity: number) => [
    { code: 'a', quantity: 1, tags: ['x'] },
    { code: 'b', quantity },
  ];
  fetchBag.done(dispatch, { items: items(1), name: 'mine' });
  const { data } = state;
  fetchBag.done(dispatch, { items: items(1), name: 'mine' });
  expect(state.data).toBe(data);
  fetchBag.done(dispatch, { items: items(2) });
  expect(state.data.items).toEqual(items(2));
  expect(state.data.items?.[0]).toBe(data.items?.[0]);
});

test.each([
  ['a later date', new Date(0), new Date(1)],
  ['a list in place of a record', {}, []],
  ['null in place of a record', {}, null],
  ['an undefined field that was missing before', {}, { a: undefined }],
])('the old value is replaced by %s', (_what, old, value) => {
  expect(pureMergeReducer({ a: old }, { a: value as object }, {}).a).toStrictEqual(value);
});

test('an "init" action also removes the fields beside the data', () => {
  expect(initialState.mode).toBe('express');
  setMode(dispatch, 'paypal');
  fetchBag.fail(dispatch, 'gone');
  init(dispatch);
  expect(state).not.toHaveProperty('mode');
  expect(state).toMatchObject({ data: { total: 0 }, hasErrorRequest: false });
});

test.each(['BAG__REQUEST_DONE__UNKNOWN', 'BAG__INIT__FETCH_BAG', 'BAG__UNKNOWN', 'BAG_2__INIT', 'BAGS__INIT', 'INIT'])(
  'an action of the type %s changes nothing',
  (type) => {
    dispatch({ type, data: { name: 'other' } });
    expect(state).toBe(initialState);
  },
);
