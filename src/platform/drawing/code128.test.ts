import { drawBars, encodeCode128 } from './code128';

test('all symbols differ and are 11 modules wide, except for the stop symbol with 13 modules', () => {
  const drawings = Array.from({ length: 107 }, (_, symbol) => drawBars([symbol]));
  expect(new Set(drawings.map(({ path }) => path)).size).toBe(107);
  expect(drawings.map(({ width }) => width)).toEqual([...Array(106).fill(11), 13]);
  // In Code 128, the bars of each symbol have an even total width.
  const dark = drawings
    .slice(0, 106)
    .map(({ path }) => [...path.matchAll(/h(\d)/g)].reduce((sum, [, n]) => sum + Number(n), 0));
  expect(dark.filter((modules) => modules % 2 !== 0)).toEqual([]);
});

test.each([
  ['letters and digits', 'PJJ123C', [104, 48, 42, 42, 17, 18, 19, 35, 55, 106]],
  ['digits are coded in pairs', '12345678', [105, 12, 34, 56, 78, 47, 106]],
  ['the last of an odd number of digits is coded alone', '12345', [105, 12, 34, 100, 21, 54, 106]],
  ['after letters, pairs are shorter from four digits on', 'ab1234', [104, 65, 66, 99, 12, 34, 95, 106]],
])('finds the shortest bar code: %s', (_name, text, symbols) => {
  expect(encodeCode128(text)).toEqual(symbols);
});

test('an empty text or an unsupported character gives no code', () => {
  expect(encodeCode128('')).toBeUndefined();
  expect(encodeCode128('Größe')).toBeUndefined();
});
