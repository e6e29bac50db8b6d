import CookieManager from '@preeternal/react-native-cookie-manager';
import AsyncStorage from '@react-native-async-storage/async-storage';
import * as SecureStore from 'expo-secure-store';
import { Platform } from 'react-native';
import { type Cookies, createSecureStore, type KeyValueStore, type SecureStoreName } from './core';

export type * from './core';

export const keyValueStore: KeyValueStore = {
  get: (key) => AsyncStorage.getItem(key),
  set: (key, text) => AsyncStorage.setItem(key, text),
  remove: (key) => AsyncStorage.removeItem(key),
  keys: async () => [...(await AsyncStorage.getAllKeys())],
  getMany: async (keys) => [...(await AsyncStorage.multiGet(keys))],
  clear: () => AsyncStorage.clear(),
};

/**
 * Resolves to false if the app was newly installed. iPhones keep the secure entries of a deleted app, but not its
 * key-value store, so an empty key-value store means a new installation. It is read here, before the app writes
 * anything. If it cannot be read because the phone is still locked, the result is true, so that no entry is lost.
 */
let isInstallationKnown =
  Platform.OS === 'ios'
    ? AsyncStorage.getAllKeys().then(
        (keys) => keys.length > 0,
        () => true,
      )
    : Promise.resolve(true);

const optionsOf = (store: SecureStoreName): SecureStore.SecureStoreOptions => ({
  keychainService: Platform.OS === 'ios' ? store.ios : store.android,
  // Phones can start the app while they are locked. The entries must be readable then, or the member would be logged
  // out.
  keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK,
});

export const secure = createSecureStore({
  get: (name, store) => SecureStore.getItemAsync(name, optionsOf(store)),
  set: (name, text, store) => SecureStore.setItemAsync(name, text, optionsOf(store)),
  remove: (name, store) => SecureStore.deleteItemAsync(name, optionsOf(store)),
  installation: {
    isKnown: () => isInstallationKnown,
    async remember() {
      await keyValueStore.set('installed', 'true');
      isInstallationKnown = Promise.resolve(true);
    },
  },
});

export const cookies: Cookies = {
  async clearAll() {
    // On iOS, web pages have their own cookie store, so it must be cleared as well.
    await (Platform.OS === 'ios' ? CookieManager.clearAllStores() : CookieManager.clearAll());
  },
  all: () => CookieManager.getAll(),
};
