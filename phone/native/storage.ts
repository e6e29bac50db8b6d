import type { Module } from './modules.ts';
import { asyncResult, settings } from './signals.ts';

const { stored, secure } = settings;

type Callback = (error: null, result?: unknown) => void;

export const asyncStorage: Module = {
  multiGet: (keys: string[], callback: Callback) =>
    callback(
      null,
      keys.map((key) => [key, stored[key] ?? null]),
    ),
  multiSet(pairs: [string, string][], callback: Callback) {
    for (const [key, text] of pairs) stored[key] = text;
    callback(null);
  },
  multiRemove(keys: string[], callback: Callback) {
    for (const key of keys) delete stored[key];
    callback(null);
  },
  getAllKeys: (callback: Callback) => callback(null, Object.keys(stored)),
  clear(callback: Callback) {
    for (const key of Object.keys(stored)) delete stored[key];
    callback(null);
  },
};

type Options = { keychainService?: string } | undefined;
const getStorageKey = (key: string, options: Options) => `${options?.keychainService ?? ''}|${key}`;

const readSecret = (key: string, options: Options) => secure[getStorageKey(key, options)] ?? null;

export const secureStore: Module = {
  AFTER_FIRST_UNLOCK: 0,
  getValueWithKeySync: readSecret,
  getValueWithKeyAsync: (key: string, options: Options) => asyncResult(readSecret(key, options)),
  setValueWithKeyAsync(text: string, key: string, options: Options) {
    secure[getStorageKey(key, options)] = text;
    return asyncResult();
  },
  deleteValueWithKeyAsync(key: string, options: Options) {
    delete secure[getStorageKey(key, options)];
    return asyncResult();
  },
};
