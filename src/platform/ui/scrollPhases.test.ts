import { getSnapOffset, speedOf } from './scrollPhases';

const size = { view: 300, content: 1000 };

test.each([
  ['anywhere if there are no stops', {}, 130, undefined],
  ['at the nearest stop', { snapToInterval: 100 }, 160, 200],
  ['at the nearest of uneven stops', { snapToOffsets: [0, 120, 500] }, 290, 120],
  ['with an item in the centre', { snapToInterval: 200, snapToAlignment: 'center' as const }, 130, 150],
  ['not before the beginning', { snapToInterval: 200, snapToAlignment: 'center' as const }, 10, 0],
  ['at the end, even without a stop there', { snapToInterval: 400 }, 700, undefined],
  ['not beyond the end', { snapToInterval: 400 }, 650, 700],
])('a scroll comes to rest %s', (_name, snapping, offset, expected) => {
  expect(getSnapOffset(snapping, offset, size)).toBe(expected);
});

test('the speed is 0 if the finger stops before it is lifted', () => {
  const samples = [
    { x: 0, y: 0, at: 0 },
    { x: 60, y: 0, at: 30 },
  ];
  expect(speedOf(samples, 40)).toEqual({ x: 2, y: 0 });
  expect(speedOf(samples, 400)).toEqual({ x: 0, y: 0 });
});
