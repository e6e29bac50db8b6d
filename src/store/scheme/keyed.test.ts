import type { UnknownAction } from 'redux';
import { createKeyedSlice } from './slice';

const { actionCreators, reducer } = createKeyedSlice({
  prefix: 'PAGE',
  requestNames: { fetchPage: 'FETCH_PAGE' },
  itemData: { lines: [] } as { lines: string[] },
});
const { fetchPage, forceUpdateItem, initItem, removeAll, removeItem } = actionCreators;

let state: ReturnType<typeof reducer>;
const dispatch = (action: UnknownAction) => {
  state = reducer(state, action);
};

beforeEach(() => {
  state = reducer(undefined, { type: '@@start' });
  initItem(dispatch, 'a');
  initItem(dispatch, 'b');
});

test('the entries of a keyed slice change independently', () => {
  const { b } = state;
  fetchPage.start(dispatch, 'a');
  fetchPage.done(dispatch, 'a', { lines: ['x'] });
  expect(state.a).toMatchObject({ data: { lines: ['x'] }, initialDataReady: true, hasPendingRequest: false });
  expect(state.b).toBe(b);
  initItem(dispatch, 'a');
  expect(state.a).toMatchObject({ data: { lines: [] }, initialDataReady: false });
  removeItem(dispatch, 'b');
  expect(Object.keys(state)).toEqual(['a']);
  removeAll(dispatch);
  expect(state).toEqual({});
});

test('an answer for a removed entry is dropped, with a warning for developers', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  removeItem(dispatch, 'a');
  const before = state;
  fetchPage.done(dispatch, 'a', { lines: ['x'] });
  fetchPage.fail(dispatch, 'toString', 'gone');
  expect(state).toBe(before);
  expect(warn).toHaveBeenCalledWith('Api hash entry a does not exist. Try init first.');
  warn.mockRestore();
});

test('actions without a key are ignored', () => {
  const before = state;
  initItem(dispatch, '');
  forceUpdateItem(dispatch, '', { lines: ['x'] });
  dispatch({ type: 'PAGE__INIT' });
  expect(state).toBe(before);
});
