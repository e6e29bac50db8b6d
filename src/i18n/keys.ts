declare const key: unique symbol;

/** Names one text. Compare keys with `===` and keep them as they are; what they hold is nobody's business. */
export type TextKey = string & { readonly [key]: true };

/** The form is chosen by the parameter `count`. */
export type Plural = { readonly zero: string; readonly one: string; readonly other: string };

export type Table = { readonly [name: string]: string | Plural | Table };

/** The shape of a table with a key in place of every text. */
export type Keys<T> = { readonly [K in keyof T]: T[K] extends string | Plural ? TextKey : Keys<T[K]> };

const isText = (entry: string | Plural | Table): entry is string | Plural =>
  typeof entry === 'string' || typeof entry.other === 'string';

export function keysOf<T extends Table>(table: T, path = ''): Keys<T> {
  const keys = Object.entries(table).map(([name, entry]) => [
    name,
    isText(entry) ? path + name : keysOf(entry, `${path}${name}.`),
  ]);
  return Object.fromEntries(keys) as Keys<T>;
}

export function textsByKey(table: Table, path = '', texts = new Map<string, string | Plural>()) {
  for (const [name, entry] of Object.entries(table)) {
    if (isText(entry)) texts.set(path + name, entry);
    else textsByKey(entry, `${path}${name}.`, texts);
  }
  return texts;
}
