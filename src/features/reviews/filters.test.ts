import { getUserFiltersParam } from './filters';

test('each chosen kind gives one filter text, in the order that the service knows', () => {
  const none = { FILTER_RATING: [], FILTER_HEIGHT: [], FILTER_WEIGHT: [], FILTER_BODY_TYPE: [] };
  expect(getUserFiltersParam(none)).toEqual([]);
  expect(getUserFiltersParam({ ...none, FILTER_BODY_TYPE: ['Curvy', 'Petite'], FILTER_RATING: [5, 4] })).toEqual([
    'rating:eq:5,4',
    'contextdatavalue_bodytype:eq:Curvy,Petite',
  ]);
});
