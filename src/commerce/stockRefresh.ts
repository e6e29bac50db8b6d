import type { Availability } from './availability';

type Entry = { product: { code: string } };

const lifetime = 5 * 60_000;

/** What the last question was about: the stock is fetched again when the answer to it has become old or another. */
const seen: { updatedAt?: number; entries: Entry[] } = { entries: [] };

export function checkForNewCartItems(oldEntries: Entry[], newEntries: Entry[]) {
  const known = new Set(oldEntries.map(({ product }) => product.code));
  return oldEntries.length !== newEntries.length || newEntries.some(({ product }) => !known.has(product.code));
}

/** Asked once for each drawn bag: every call remembers the entries it was given. */
export function shouldFetchCartStockInformation(
  availabilities: Availability[] | undefined,
  updatedAt: number,
  entries: Entry[] = [],
) {
  if (entries.length === 0) return false;
  const isStale = seen.updatedAt === undefined || Date.now() - updatedAt > lifetime;
  if (isStale) seen.updatedAt = updatedAt;
  const isChanged = checkForNewCartItems(seen.entries, entries);
  seen.entries = entries;
  return !availabilities?.length || isStale || isChanged;
}
