import uniqBy from 'lodash/uniqBy';

type Fields = Readonly<Record<string, unknown>>;

export type MergeOptions<Key extends string = string> = {
  /** If true, the new data replaces the old instead of being merged into it. */
  fullUpdate?: boolean;
  /** The lists to which the values of a further page are appended. */
  oldListToAppend?: readonly Key[];
};

/**
 * Returns true for plain records. Other objects, such as dates, have no keys to compare, so they equal only themselves.
 */
const isPlainRecord = (value: unknown): value is Fields => {
  if (typeof value !== 'object' || value === null) return false;
  const prototype = Object.getPrototypeOf(value);
  return prototype === null || Object.getPrototypeOf(prototype) === null;
};

const areSameKind = (a: unknown, b: unknown) =>
  Array.isArray(a) ? Array.isArray(b) : isPlainRecord(a) && isPlainRecord(b);

export function shallowEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (!areSameKind(a, b)) return false;
  const [old, value] = [a as Fields, b as Fields];
  const keys = Object.keys(old);
  return (
    keys.length === Object.keys(value).length &&
    keys.every((key) => Object.hasOwn(value, key) && Object.is(old[key], value[key]))
  );
}

/**
 * Returns the new value, but reuses the old object for every equal part, so that components that read only this part do
 * not re-render.
 */
function keepEqualParts(old: unknown, value: unknown): unknown {
  if (Object.is(old, value) || !areSameKind(old, value)) return value;
  const [before, after] = [old as Fields, value as Fields];
  const keys = Object.keys(after);
  const parts = keys.map((key) => keepEqualParts(before[key], after[key]));
  const isSame =
    keys.length === Object.keys(before).length &&
    keys.every((key, at) => Object.is(parts[at], before[key]) && Object.hasOwn(before, key));
  if (isSame) return old;
  return Array.isArray(value) ? parts : Object.fromEntries(keys.map((key, at) => [key, parts[at]]));
}

/**
 * Returns the code of a list item, or the item itself if it has no code. The code shows whether the item is already in
 * the list: an item that has moved down since the last page was read is also on the next page.
 */
const getItemKey = (item: unknown) => (isPlainRecord(item) ? item.code : undefined) ?? item;

/** Without `fullUpdate`, the keys in `excludedKeys` keep their old values. */
export function pureMergeReducer<Data extends object>(
  oldData: Data,
  newData: Partial<Data>,
  { excludedKeys = [], fullUpdate = false, oldListToAppend = [] }: MergeOptions & { excludedKeys?: readonly string[] },
): Data {
  const old = oldData as Fields;
  const changes = Object.entries(newData)
    .filter(([key]) => fullUpdate || !excludedKeys.includes(key))
    .map(([key, value]): [string, unknown] => {
      const before = old[key];
      const isFurtherPage = oldListToAppend.includes(key) && Array.isArray(before) && Array.isArray(value);
      return [key, isFurtherPage ? uniqBy([...before, ...value], getItemKey) : keepEqualParts(before, value)];
    });
  const merged = { ...(fullUpdate ? undefined : old), ...Object.fromEntries(changes) };
  return (shallowEqual(old, merged) ? old : merged) as Data;
}
