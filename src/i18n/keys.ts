declare const key: unique symbol;

/** Identifies one text. Compare keys with `===`, and do not rely on what they contain. */
export type TextKey = string & { readonly [key]: true };

/** A text with separate forms for the counts 0 and 1. The parameter `count` selects the form. */
export type Plural = { readonly zero: string; readonly one: string; readonly other: string };

export type Table = { readonly [name: string]: string | Plural | Table };

/** The shape of a table of texts, with a key in place of each text. */
export type Keys<T> = { readonly [K in keyof T]: T[K] extends string | Plural ? TextKey : Keys<T[K]> };

export const isText = (entry: string | Plural | Table): entry is string | Plural =>
  typeof entry === 'string' || typeof entry.other === 'string';

/**
 * The keys of a section are created when the section is first used, because the app start needs only a few sections.
 */
export function createTextKeys<T extends Table>(table: T, path = ''): Keys<T> {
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
        section ??= createTextKeys(entry, `${path}${name}.`);
        return section;
      },
    });
  }
  return keys as Keys<T>;
}

export function findText(table: Table, key: TextKey): string | Plural | undefined {
  let entry: string | Plural | Table | undefined = table;
  for (const name of key.split('.')) {
    if (typeof entry !== 'object' || !Object.hasOwn(entry, name)) return undefined;
    entry = (entry as Table)[name];
  }
  return entry !== undefined && isText(entry) ? entry : undefined;
}
