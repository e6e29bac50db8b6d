import AsyncStorage from '@react-native-async-storage/async-storage';
import { environment } from '@/platform/device';
import { type Cookies, createSecureStore, type KeyValueStore, type SecureStoreName } from './core';

export type * from './core';

// In the browser, all environments use the same storage, so each entry's name begins with its environment. Otherwise an
// edition would open with the country, the bag and the member of another one.
const environmentPrefix = `${environment.envName}:`;
// Browsers have no secure storage, so its entries are kept beside the others. This is for development only.
const securePrefix = 'secure:';

const entries = {
  get: (name: string) => AsyncStorage.getItem(environmentPrefix + name),
  set: (name: string, text: string) => AsyncStorage.setItem(environmentPrefix + name, text),
  remove: (name: string) => AsyncStorage.removeItem(environmentPrefix + name),
};

export const keyValueStore: KeyValueStore = {
  ...entries,
  keys: async () =>
    (await AsyncStorage.getAllKeys())
      .filter((name) => name.startsWith(environmentPrefix))
      .map((name) => name.slice(environmentPrefix.length))
      .filter((key) => !key.startsWith(securePrefix)),
  getMany: (keys) => Promise.all(keys.map(async (key) => [key, await entries.get(key)] as [string, string | null])),
  clear: async () => AsyncStorage.multiRemove((await keyValueStore.keys()).map((key) => environmentPrefix + key)),
};

const entryNameOf = (store: SecureStoreName, name: string) => `${securePrefix}${store.ios}:${name}`;

export const secure = createSecureStore({
  get: (name, store) => entries.get(entryNameOf(store, name)),
  set: (name, text, store) => entries.set(entryNameOf(store, name), text),
  remove: (name, store) => entries.remove(entryNameOf(store, name)),
});

// Undefined in unit tests, which run in Node.
const browserCookies = globalThis.cookieStore as CookieStore | undefined;

export const cookies: Cookies = {
  async clearAll() {
    for (const { name } of (await browserCookies?.getAll()) ?? []) if (name) await browserCookies?.delete(name);
  },
  all: async () => Object.fromEntries(((await browserCookies?.getAll()) ?? []).map((cookie) => [cookie.name, cookie])),
};
