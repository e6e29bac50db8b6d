import type { Place } from '@/platform/places';
import { extractLine1, getPlaceSearchText, toPlaceFormValues } from './places';

test.each([
  ['Main St', 'Austin, TX, USA', 'Main St, Austin,  TX'],
  ['Main St', 'Austin, USA', 'Main St, Austin'],
  ['Austin', '', 'Austin'],
])('%s in "%s" is shown as "%s"', (primaryText, secondaryText, line) => {
  expect(extractLine1({ primaryText, secondaryText })).toBe(line);
});

const createAddressComponent = (type: string, name: string, shortName = name) => ({
  types: [type, 'political'],
  name,
  shortName,
});
const createPlace = (...addressComponents: Place['addressComponents']): Place => ({
  placeID: 'p1',
  location: { latitude: 30.26, longitude: -97.74 },
  address: '78701, USA',
  addressComponents,
});
const prediction = { placeID: 'p1', primaryText: '78701', secondaryText: 'Austin, USA' };

test('shows a place as town and region, or else as the suggestion, the postal code or the address', () => {
  const austin = createPlace(
    createAddressComponent('locality', 'Austin'),
    createAddressComponent('sublocality', 'Downtown'),
    createAddressComponent('administrative_area_level_1', 'Texas', 'TX'),
  );
  const code = createPlace(createAddressComponent('postal_code', '78701'));
  expect(toPlaceFormValues(austin, prediction)).toEqual({
    placeID: 'p1',
    latitude: '30.26',
    longitude: '-97.74',
    line1: 'Austin, TX',
  });
  const lines = [toPlaceFormValues(code, prediction), toPlaceFormValues(code), toPlaceFormValues(createPlace())];
  expect(lines.map(({ line1 }) => line1)).toEqual(['78701, Austin', '78701', '78701, USA']);
});

test('pickup points are searched by town and postal code, or by the code alone', () => {
  const warsaw = createPlace(
    createAddressComponent('locality', 'Warszawa'),
    createAddressComponent('administrative_area_level_1', 'Mazowieckie', 'MZ'),
    createAddressComponent('postal_code', '00-950'),
  );
  expect([getPlaceSearchText(warsaw, false), getPlaceSearchText(warsaw, true)]).toEqual([
    'Warszawa, MZ, 00-950',
    '00-950',
  ]);
  expect(getPlaceSearchText(createPlace(), true)).toBe('78701, USA');
});
