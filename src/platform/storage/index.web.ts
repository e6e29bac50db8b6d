import AsyncStorage from '@react-native-async-storage/async-storage';
import { type Cookies, createSecureStore, type KeyValueStore, type SecureStoreName } from './core';

export type * from './core';

// Returns true for entries that phones keep in their secure storage. Browsers have only one storage, and
// `keyValueStore` must neither list nor clear these entries.
const isPhoneSecureEntry = (key: string) => key.startsWith('secure:') || key === 'environment';

export const keyValueStore: KeyValueStore = {
  get: (key) => AsyncStorage.getItem(key),
  set: (key, text) => AsyncStorage.setItem(key, text),
  remove: (key) => AsyncStorage.removeItem(key),
  keys: async () => (await AsyncStorage.getAllKeys()).filter((key) => !isPhoneSecureEntry(key)),
  getMany: async (keys) => [...(await AsyncStorage.multiGet(keys))],
  clear: async () => AsyncStorage.multiRemove(await keyValueStore.keys()),
};

/**
 * Returns the name of a secure entry in the browser's storage. That storage is not safe, so it is for development only.
 */
const entryNameOf = (store: SecureStoreName, name: string) => `secure:${store.ios}:${name}`;

export const secure = createSecureStore({
  get: (name, store) => AsyncStorage.getItem(entryNameOf(store, name)),
  set: (name, text, store) => AsyncStorage.setItem(entryNameOf(store, name), text),
  remove: (name, store) => AsyncStorage.removeItem(entryNameOf(store, name)),
});

// Undefined in unit tests, which run in Node.
const browserCookies = globalThis.cookieStore as CookieStore | undefined;

export const cookies: Cookies = {
  async clearAll() {
    for (const { name } of (await browserCookies?.getAll()) ?? []) if (name) await browserCookies?.delete(name);
  },
  all: async () => Object.fromEntries(((await browserCookies?.getAll()) ?? []).map((cookie) => [cookie.name, cookie])),
};
