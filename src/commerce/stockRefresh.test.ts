import { shouldFetchCartStockInformation } from './stockRefresh';

const createBag = (...codes: string[]) => codes.map((code) => ({ product: { code } }));
const minute = 60_000;

test('fetches the stock again if the bag has changed, or after five minutes', () => {
  const availabilities = [{}];
  const now = Date.now();
  expect(shouldFetchCartStockInformation(availabilities, now, [])).toBe(false);
  expect(shouldFetchCartStockInformation(availabilities, now, createBag('1', '2'))).toBe(true);
  expect(shouldFetchCartStockInformation(availabilities, now, createBag('2', '1'))).toBe(false);
  expect(shouldFetchCartStockInformation([], now, createBag('2', '1'))).toBe(true);
  expect(shouldFetchCartStockInformation(availabilities, now, createBag('1', '3'))).toBe(true);
  expect(shouldFetchCartStockInformation(availabilities, now, createBag('1'))).toBe(true);
  expect(shouldFetchCartStockInformation(availabilities, now - 4 * minute, createBag('1'))).toBe(false);
  expect(shouldFetchCartStockInformation(availabilities, now - 6 * minute, createBag('1'))).toBe(true);
});
