import { limitZoom, zoomWithFingers } from './zooming';

const limits = { min: 1, max: 3, width: 200, height: 100 };

test('the point of the image between two fingers stays between them', () => {
  const zoom = zoomWithFingers({ scale: 1, x: 0, y: 0 }, 2, { x: 40, y: 20 }, { x: 40, y: 20 }, limits);
  expect(zoom).toEqual({ scale: 2, x: -40, y: -20 });
});

test.each([
  ['a picture that is not enlarged cannot be moved', { scale: 1, x: 30, y: 30 }, { scale: 1, x: 0, y: 0 }],
  ['an enlarged picture moves only as far as its edge', { scale: 2, x: 500, y: -500 }, { scale: 2, x: 100, y: -50 }],
  ['the scale stays within its limit', { scale: 9, x: 0, y: 0 }, { scale: 3, x: 0, y: 0 }],
])('%s', (_name, zoom, expected) => {
  expect(limitZoom(zoom, limits)).toEqual(expected);
});
