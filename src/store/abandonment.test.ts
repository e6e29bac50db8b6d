import { vellsDataSource } from '@/data';
import { appendAbandonmentPDP, handleAbandonmentRequest, removeAbandonmentPDP } from './abandonment';
import { actionCreators } from './actions';
import { createReduxStore } from './runtime';

const { dispatch, getState } = createReduxStore();
const { abandonment } = actionCreators;

beforeEach(() => abandonment.setAbanonmentPDP(dispatch, ['100370006', '100370007']));

test('viewing a product again moves it to the end of the abandoned products, and adding it to the bag removes it', () => {
  expect(appendAbandonmentPDP('100370006')).toEqual(['100370007', '100370006']);
  expect(removeAbandonmentPDP('10037000602830')).toEqual(['100370007']);
});

test('the last abandoned product and search are reported, and a failed report is ignored', async () => {
  const report = jest.spyOn(vellsDataSource.abandonment, 'saveAbandonment').mockRejectedValue('offline');
  abandonment.setAbanonmentSearch(dispatch, 'black & white');
  abandonment.setAbanonmentCart(dispatch, '');
  await handleAbandonmentRequest(getState().abandonment);
  expect(report).toHaveBeenCalledWith([
    { channel: 'PUSH', data: '100370007', notificationType: 'ABANDONED_PDP' },
    { channel: 'PUSH', data: 'black%20%26%20white', notificationType: 'ABANDONED_SEARCH' },
  ]);
});
