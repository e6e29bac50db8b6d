import AsyncStorage from '@react-native-async-storage/async-storage';
import { type Cookies, createSecureStore, type KeyValueStore, type SecureStoreName } from './core';

export type * from './core';

// Browsers have only one storage. `kv` must neither list nor clear the entries that phones keep in their secure
// storage.
const isElsewhere = (key: string) => key.startsWith('secure:') || key === 'environment';

export const kv: KeyValueStore = {
  get: (key) => AsyncStorage.getItem(key),
  set: (key, text) => AsyncStorage.setItem(key, text),
  remove: (key) => AsyncStorage.removeItem(key),
  keys: async () => (await AsyncStorage.getAllKeys()).filter((key) => !isElsewhere(key)),
  many: async (keys) => [...(await AsyncStorage.multiGet(keys))],
  clear: async () => AsyncStorage.multiRemove(await kv.keys()),
};

/**
 * Returns the name of a secure entry in the browser's storage. That storage is not safe, so it is for development only.
 */
const nameIn = (store: SecureStoreName, name: string) => `secure:${store.ios}:${name}`;

export const secure = createSecureStore({
  get: (name, store) => AsyncStorage.getItem(nameIn(store, name)),
  set: (name, text, store) => AsyncStorage.setItem(nameIn(store, name), text),
  remove: (name, store) => AsyncStorage.removeItem(nameIn(store, name)),
});

// Undefined in unit tests, which run in Node.
const store = globalThis.cookieStore as CookieStore | undefined;

export const cookies: Cookies = {
  async clearAll() {
    for (const { name } of (await store?.getAll()) ?? []) if (name) await store?.delete(name);
  },
  all: async () => Object.fromEntries(((await store?.getAll()) ?? []).map((cookie) => [cookie.name, cookie])),
};
