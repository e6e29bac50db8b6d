import type { Availability } from './availability';

type Entry = { product: { code: string } };

const maximumStockAge = 5 * 60_000;

/** The bag's entries at the last check of its stock. The next check compares them with the current ones. */
const previousCheck: { updatedAt?: number; entries: Entry[] } = { entries: [] };

export function checkForNewCartItems(oldEntries: Entry[], newEntries: Entry[]) {
  const oldCodes = new Set(oldEntries.map(({ product }) => product.code));
  return oldEntries.length !== newEntries.length || newEntries.some(({ product }) => !oldCodes.has(product.code));
}

/**
 * True if the stock of the products is missing or older than five minutes, or if the bag has changed since the previous
 * call. Stores the entries for the next comparison, so only the first call after a change notices it.
 */
export function shouldFetchCartStockInformation(
  availabilities: Availability[] | undefined,
  updatedAt: number,
  entries: Entry[] = [],
) {
  if (entries.length === 0) return false;
  const isStale = previousCheck.updatedAt === undefined || Date.now() - updatedAt > maximumStockAge;
  if (isStale) previousCheck.updatedAt = updatedAt;
  const isChanged = checkForNewCartItems(previousCheck.entries, entries);
  previousCheck.entries = entries;
  return !availabilities?.length || isStale || isChanged;
}
