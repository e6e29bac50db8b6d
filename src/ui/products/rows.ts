import chunk from 'lodash/chunk';

/** A row that holds the same items as before stays the same list, so that a further page draws only its own rows. */
export function inRows<Item>(items: readonly Item[], columns: number, earlier: readonly Item[][] = []): Item[][] {
  return chunk(items, columns).map((row, at) => {
    const before = earlier[at];
    return before?.length === row.length && row.every((item, place) => item === before[place]) ? before : row;
  });
}
