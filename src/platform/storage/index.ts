import CookieManager from '@preeternal/react-native-cookie-manager';
import AsyncStorage from '@react-native-async-storage/async-storage';
import * as SecureStore from 'expo-secure-store';
import { Platform } from 'react-native';
import { type Cookies, createSecureStore, type KeyValueStore, type SecureStoreName } from './core';

export type * from './core';

export const kv: KeyValueStore = {
  get: (key) => AsyncStorage.getItem(key),
  set: (key, text) => AsyncStorage.setItem(key, text),
  remove: (key) => AsyncStorage.removeItem(key),
  keys: async () => [...(await AsyncStorage.getAllKeys())],
  many: async (keys) => [...(await AsyncStorage.multiGet(keys))],
  clear: () => AsyncStorage.clear(),
};

/**
 * When an app is deleted, iPhones keep its secure entries but not its key-value store. So an empty key-value store
 * means that the app was installed again. This is checked before anything is written. If the store cannot be read
 * because the phone is still locked, it counts as not empty.
 */
let isKnown =
  Platform.OS === 'ios'
    ? AsyncStorage.getAllKeys().then(
        (keys) => keys.length > 0,
        () => true,
      )
    : Promise.resolve(true);

const options = (store: SecureStoreName): SecureStore.SecureStoreOptions => ({
  keychainService: Platform.OS === 'ios' ? store.ios : store.android,
  // The system may start the app while the phone is locked, and the member must stay logged in.
  keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK,
});

export const secure = createSecureStore({
  get: (name, store) => SecureStore.getItemAsync(name, options(store)),
  set: (name, text, store) => SecureStore.setItemAsync(name, text, options(store)),
  remove: (name, store) => SecureStore.deleteItemAsync(name, options(store)),
  installation: {
    isKnown: () => isKnown,
    async remember() {
      await kv.set('installed', 'true');
      isKnown = Promise.resolve(true);
    },
  },
});

export const cookies: Cookies = {
  async clearAll() {
    // On iOS, web pages have their own cookie store.
    await (Platform.OS === 'ios' ? CookieManager.clearAllStores() : CookieManager.clearAll());
  },
  all: () => CookieManager.getAll(),
};
