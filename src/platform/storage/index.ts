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
  clear: async () => AsyncStorage.multiRemove((await kv.keys()).filter((key) => !key.startsWith(installationMark))),
};

const installationMark = 'installation:';

const options = (store: SecureStoreName): SecureStore.SecureStoreOptions => ({
  keychainService: Platform.OS === 'ios' ? store.ios : store.android,
  // A nearby shop can wake the app while the phone is locked, and the member has to stay signed in.
  keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK,
});

export const secure = createSecureStore({
  get: (name, store) => SecureStore.getItemAsync(name, options(store)),
  set: (name, text, store) => SecureStore.setItemAsync(name, text, options(store)),
  remove: (name, store) => SecureStore.deleteItemAsync(name, options(store)),
  // iPhones keep the entries of an app that is deleted, and nothing of its key-value store.
  installation:
    Platform.OS === 'ios'
      ? {
          isKnown: async (store) => (await kv.get(installationMark + store.ios)) !== null,
          remember: (store) => kv.set(installationMark + store.ios, 'known'),
        }
      : undefined,
});

export const cookies: Cookies = {
  async clearAll() {
    // On iOS web pages keep theirs in a store of their own.
    await (Platform.OS === 'ios' ? CookieManager.clearAllStores() : CookieManager.clearAll());
  },
  all: () => CookieManager.getAll(),
};
