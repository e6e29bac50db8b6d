import { getAvailableValues, getUserFiltersParam, noFilters, serializeFilters, toggleFilter } from './filters';

const selectedFilters = toggleFilter(
  toggleFilter(toggleFilter(noFilters, 'FILTER_BODY_TYPE', 'Curvy'), 'FILTER_RATING', 5),
  'FILTER_RATING',
  4,
);

test('the selected values of each filter are joined to one request parameter, and the parameters are always in the same sequence', () => {
  expect(getUserFiltersParam(noFilters)).toEqual([]);
  expect(getUserFiltersParam(selectedFilters)).toEqual(['rating:eq:5,4', 'contextdatavalue_bodytype:eq:Curvy']);
  expect(getUserFiltersParam(toggleFilter(selectedFilters, 'FILTER_RATING', 5))[0]).toBe('rating:eq:4');
  expect(serializeFilters(selectedFilters)).toContainEqual({ type: 'rating', value: 5 });
});

test('only values that occur in reviews can be selected, and selected values can always be deselected', () => {
  const values = [
    { value: 'Under5', count: 2 },
    { value: 'Over65', count: 0 },
    { value: 'PreferNotToAnswer', count: 7 },
  ];
  const contextDistributions = [{ id: 'Height', label: 'Height', values }];
  const available = getAvailableValues(selectedFilters, {
    filteredStatistics: { ratingDistribution: [{ value: 5, count: 1 }], contextDistributions },
    statistics: { ratingDistribution: [{ value: 3, count: 1 }], contextDistributions: [] },
  });
  expect([...available.FILTER_RATING]).toEqual([5, 4, 3]);
  expect([...available.FILTER_HEIGHT]).toEqual(['Under5']);
  expect([...available.FILTER_WEIGHT]).toEqual([]);
  expect([...getAvailableValues(selectedFilters, {}).FILTER_BODY_TYPE]).toEqual(['Curvy']);
});
