type Branch = Record<string, unknown>;

const isBranch = (value: unknown): value is Branch => typeof value === 'object' && value !== null;
const isEmpty = (value: object) => !Object.keys(value).length;

/** Returns only the parts of the data whose key contains `searchText`. */
export function deepSearchObject(value: object, searchText: string): object {
  const lowerCaseText = searchText.toLowerCase();
  const matchingEntries = Object.entries(value as Branch).flatMap(([key, child]): [string, unknown][] => {
    if (key.toLowerCase().includes(lowerCaseText)) return [[key, child]];
    const pruned = isBranch(child) ? deepSearchObject(child, searchText) : {};
    return isEmpty(pruned) ? [] : [[key, pruned]];
  });
  return Array.isArray(value) ? matchingEntries.map(([, child]) => child) : Object.fromEntries(matchingEntries);
}
