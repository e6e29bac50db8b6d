import get from 'lodash/get';
import has from 'lodash/has';
import isEmpty from 'lodash/isEmpty';
import isEqualWith from 'lodash/isEqualWith';
import isFunction from 'lodash/isFunction';
import isPlainObject from 'lodash/isPlainObject';
import last from 'lodash/last';
import toPath from 'lodash/toPath';
import words from 'lodash/words';
import { Children, isValidElement, type ReactNode } from 'react';

type PlainObject = Record<string, unknown>;
const isPlainRecord = (value: unknown): value is PlainObject => isPlainObject(value);

/** Returns the built-in type of a value in lower case, such as "array" or "null", or whether it has the given type. */
export function is(value: unknown): string;
export function is(value: unknown, kind: string): boolean;
export function is(value: unknown, kind?: string) {
  const type = Object.prototype.toString.call(value).slice(8, -1).toLowerCase();
  return kind === undefined ? type : type === kind;
}
/** Another name for `is`. */
export const typeOf = is;

/** Whether the children contain an element. Plain texts and numbers do not count, because a view cannot draw them. */
export const hasChildren = (children: ReactNode) => Children.toArray(children).some((child) => isValidElement(child));

export const isInputEvent = (value: unknown) => isPlainRecord(value) && isPlainRecord(value.target);

/** Converts a list, a map or a set to an object. If a key occurs twice, the last entry wins. */
export function toObject(value: unknown, keyOf: (key: never, ...more: never[]) => unknown = (key) => key): unknown {
  const name = keyOf as (...args: unknown[]) => string;
  if (Array.isArray(value)) return Object.fromEntries(value.map((item, at) => [name(item, at, value), item]));
  if (value instanceof Map || value instanceof Set)
    return Object.fromEntries([...value.entries()].map(([key, entry]) => [name(key), entry]));
  return value;
}

/** Compares by content. Functions are equal if they have the same source code. */
export const isEqual = (a: unknown, b: unknown) =>
  isEqualWith(a, b, (one, other) => (isFunction(one) && isFunction(other) ? String(one) === String(other) : undefined));

export const isCollection = (value: unknown): value is PlainObject[] =>
  Array.isArray(value) && value.every(isPlainRecord);

/** Returns the values at the dotted paths that exist. Each key is the last part of the path. */
export const deepPick = (record: object, ...paths: string[]): PlainObject =>
  Object.fromEntries(
    paths.filter((path) => has(record, path)).map((path) => [last(toPath(path)) ?? path, get(record, path)]),
  );

type RenameOptions = { deep?: boolean; omitKeys?: string[] };

/** Renames the keys of an object. A leading underscore is kept. `omitKeys` only applies to the outermost object. */
export function renameKeys(
  record: PlainObject,
  rename: (key: string) => string,
  options: RenameOptions = {},
): PlainObject {
  const { deep = true, omitKeys = [] } = options;
  const nameOf = (key: string) => {
    if (omitKeys.includes(key)) return key;
    const name = rename(key);
    return key.startsWith('_') && !name.startsWith('_') ? `_${name}` : name;
  };
  const inner = (value: unknown) => {
    if (isPlainRecord(value)) return renameKeys(value, rename);
    return isCollection(value) && value.length > 0 ? value.map((item) => renameKeys(item, rename)) : value;
  };
  return Object.fromEntries(Object.entries(record).map(([key, value]) => [nameOf(key), deep ? inner(value) : value]));
}

/** Numbers, booleans and functions count as empty, and so do objects that only have empty values. */
export function hasEmptyValues(value: unknown): boolean {
  if (isCollection(value)) return value.every(hasEmptyValues);
  return isPlainRecord(value) ? Object.values(value).every(hasEmptyValues) : isEmpty(value);
}

/** Returns the entries that are not empty. Numbers and functions are always kept, booleans are always removed. */
export const getNonEmptyEntries = (record?: object | null) =>
  record
    ? Object.fromEntries(
        Object.entries(record).filter(
          ([, value]) => typeof value === 'number' || isFunction(value) || !hasEmptyValues(value),
        ),
      )
    : undefined;

export const pascalCase = (text: string) =>
  words(text)
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase())
    .join('');
