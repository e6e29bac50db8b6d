declare const key: unique symbol;

/** Names one text. Compare keys with `===` and keep them as they are; what they hold is nobody's business. */
export type TextKey = string & { readonly [key]: true };

/** The form is chosen by the parameter `count`. */
export type Plural = { readonly zero: string; readonly one: string; readonly other: string };

export type Table = { readonly [name: string]: string | Plural | Table };

/** The shape of a table with a key in place of every text. */
export type Keys<T> = { readonly [K in keyof T]: T[K] extends string | Plural ? TextKey : Keys<T[K]> };

export const isText = (entry: string | Plural | Table): entry is string | Plural =>
  typeof entry === 'string' || typeof entry.other === 'string';

/** A section gets its keys when it is first read: a start needs few of them. */
export function keysOf<T extends Table>(table: T, path = ''): Keys<T> {
  const keys: Record<string, string> = {};
  for (const [name, entry] of Object.entries(table)) {
    if (isText(entry)) {
      keys[name] = path + name;
      continue;
    }
    let section: object | undefined;
    Object.defineProperty(keys, name, {
      enumerable: true,
      get() {
        section ??= keysOf(entry, `${path}${name}.`);
        return section;
      },
    });
  }
  return keys as Keys<T>;
}

/** What the table has under a key. */
export function textIn(table: Table, key: TextKey): string | Plural | undefined {
  let entry: string | Plural | Table | undefined = table;
  for (const name of key.split('.')) {
    if (typeof entry !== 'object' || !Object.hasOwn(entry, name)) return undefined;
    entry = (entry as Table)[name];
  }
  return entry !== undefined && isText(entry) ? entry : undefined;
}
