import { getMarkerPositions } from './markerPositions';

const region = { latitude: 50, longitude: 10, latitudeDelta: 2, longitudeDelta: 4 };

test('north is up, east is right, and the region grows to include a distant place', () => {
  expect(getMarkerPositions(region, [{ latitude: 50.5, longitude: 11 }])).toEqual([{ x: 0.75, y: 0.25 }]);
  const [far] = getMarkerPositions(region, [{ latitude: 50, longitude: 18 }]);
  expect(far).toEqual({ x: 0.9, y: 0.5 });
});
