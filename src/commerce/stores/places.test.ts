import type { Place } from '@/platform/places';
import { extractLine1, placeSearchText, toPlaceFormValues } from './places';

test.each([
  ['Main St', 'Austin, TX, USA', 'Main St, Austin,  TX'],
  ['Main St', 'Austin, USA', 'Main St, Austin'],
  ['Austin', '', 'Austin'],
])('%s in "%s" is shown as "%s"', (primaryText, secondaryText, line) => {
  expect(extractLine1({ primaryText, secondaryText })).toBe(line);
});

const component = (type: string, name: string, shortName = name) => ({ types: [type, 'political'], name, shortName });
const place = (...addressComponents: Place['addressComponents']): Place => ({
  placeID: 'p1',
  location: { latitude: 30.26, longitude: -97.74 },
  address: '78701, USA',
  addressComponents,
});
const prediction = { placeID: 'p1', primaryText: '78701', secondaryText: 'Austin, USA' };

test('shows a place as town and region, or else as the suggestion, the postal code or the address', () => {
  const austin = place(
    component('locality', 'Austin'),
    component('sublocality', 'Downtown'),
    component('administrative_area_level_1', 'Texas', 'TX'),
  );
  const code = place(component('postal_code', '78701'));
  expect(toPlaceFormValues(austin, prediction)).toEqual({
    placeID: 'p1',
    latitude: '30.26',
    longitude: '-97.74',
    line1: 'Austin, TX',
  });
  const lines = [toPlaceFormValues(code, prediction), toPlaceFormValues(code), toPlaceFormValues(place())];
  expect(lines.map(({ line1 }) => line1)).toEqual(['78701, Austin', '78701', '78701, USA']);
});

test('pickup points are searched by town and postal code, or by the code alone', () => {
  const warsaw = place(
    component('locality', 'Warszawa'),
    component('administrative_area_level_1', 'Mazowieckie', 'MZ'),
    component('postal_code', '00-950'),
  );
  expect([placeSearchText(warsaw, false), placeSearchText(warsaw, true)]).toEqual(['Warszawa, MZ, 00-950', '00-950']);
  expect(placeSearchText(place(), true)).toBe('78701, USA');
});
