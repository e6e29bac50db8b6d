import { createQueue } from '../queue/index.ts';

/** Every call can reject. */
export type KeyValueStore = {
  get(key: string): Promise<string | null>;
  set(key: string, text: string): Promise<void>;
  remove(key: string): Promise<void>;
  keys(): Promise<string[]>;
  getMany(keys: string[]): Promise<[string, string | null][]>;
  clear(): Promise<void>;
};

/** The name of a secure store: a preferences file on Android, a keychain service on iOS. */
export type SecureStoreName = { android: string; ios: string };
export type SecureItem = { key: string; value: string };

export type SecureStore = {
  get(key: string, store: SecureStoreName): Promise<string | null>;
  set(key: string, text: string, store: SecureStoreName): Promise<void>;
  remove(key: string, store: SecureStoreName): Promise<void>;
  /** Resolves to a list of groups of items. There is always exactly one group. */
  all(store: SecureStoreName): Promise<SecureItem[][]>;
};

export type Cookies = {
  /** Clears the cookies of requests and of web pages. */
  clearAll(): Promise<void>;
  /** Rejects on Android. */
  all(): Promise<object>;
};

/** The secure storage of a platform. It accepts only short texts and cannot list its entries. */
export type Vault = {
  get(name: string, store: SecureStoreName): Promise<string | null>;
  set(name: string, text: string, store: SecureStoreName): Promise<void>;
  remove(name: string, store: SecureStoreName): Promise<void>;
  /**
   * Only for platforms that keep the entries after the app is deleted. `isKnown` resolves to true if this installation
   * has used the vault before, and `remember` saves that.
   */
  installation?: { isKnown(): Promise<boolean>; remember(): Promise<void> };
};

// Phones may refuse texts above 2000 bytes. A character has at most four bytes, so 500 characters always fit.
const splitText = (text: string): string[] => text.match(/.{1,500}/gsu) ?? [''];

/** For each key, the names of the vault's entries that contain its text. */
type Index = Record<string, string[]>;
const indexName = 'index';

/** Builds a secure store on a vault. Unlike the vault, it can list its items and store long texts. */
export function createSecureStore(vault: Vault): SecureStore {
  // Runs one call at a time, because two calls that change the index at once would lose an item.
  const call = createQueue();

  async function readIndex(store: SecureStoreName): Promise<Index> {
    const index: Index = JSON.parse((await vault.get(indexName, store)) ?? '{}');
    if (!vault.installation || (await vault.installation.isKnown())) return index;
    // After the app was deleted and installed again, another person may use the phone, so the old entries are removed.
    for (const entry of [...Object.values(index).flat(), indexName]) await vault.remove(entry, store);
    await vault.installation.remember();
    return {};
  }

  async function read(entries: string[] | undefined, store: SecureStoreName): Promise<string | null> {
    if (!entries) return null;
    const pieces = await Promise.all(entries.map((entry) => vault.get(entry, store)));
    return pieces.includes(null) ? null : pieces.join('');
  }

  /**
   * Writes the new text to new entries first, then replaces the index in one step. So the old text stays complete if
   * the app stops in between.
   */
  async function replace(key: string, text: string | undefined, store: SecureStoreName): Promise<void> {
    const { [key]: before = [], ...others } = await readIndex(store);
    const side = before[0]?.startsWith('a.') ? 'b' : 'a';
    const after =
      text === undefined ? [] : splitText(text).map((piece, at) => ({ entry: `${side}.${at}.${key}`, piece }));
    for (const { entry, piece } of after) await vault.set(entry, piece, store);
    const index: Index = after.length ? { ...others, [key]: after.map(({ entry }) => entry) } : others;
    await vault.set(indexName, JSON.stringify(index), store);
    for (const entry of before) await vault.remove(entry, store);
  }

  return {
    get: (key, store) => call(async () => read((await readIndex(store))[key], store)),
    set: (key, text, store) => call(() => replace(key, text, store)),
    remove: (key, store) => call(() => replace(key, undefined, store)),
    all: (store) =>
      call(async () => {
        const items: SecureItem[] = [];
        for (const [key, entries] of Object.entries(await readIndex(store))) {
          const value = await read(entries, store);
          if (value !== null) items.push({ key, value });
        }
        return [items];
      }),
  };
}
