import type { Module } from './modules.ts';
import { asyncResult, settings } from './signals.ts';

const { stored, secure } = settings;

type Told = (error: null, result?: unknown) => void;

export const asyncStorage: Module = {
  multiGet: (keys: string[], told: Told) =>
    told(
      null,
      keys.map((key) => [key, stored[key] ?? null]),
    ),
  multiSet(pairs: [string, string][], told: Told) {
    for (const [key, text] of pairs) stored[key] = text;
    told(null);
  },
  multiRemove(keys: string[], told: Told) {
    for (const key of keys) delete stored[key];
    told(null);
  },
  getAllKeys: (told: Told) => told(null, Object.keys(stored)),
  clear(told: Told) {
    for (const key of Object.keys(stored)) delete stored[key];
    told(null);
  },
};

type Options = { keychainService?: string } | undefined;
const place = (key: string, options: Options) => `${options?.keychainService ?? ''}|${key}`;

const read = (key: string, options: Options) => secure[place(key, options)] ?? null;

export const secureStore: Module = {
  AFTER_FIRST_UNLOCK: 0,
  getValueWithKeySync: read,
  getValueWithKeyAsync: (key: string, options: Options) => asyncResult(read(key, options)),
  setValueWithKeyAsync(text: string, key: string, options: Options) {
    secure[place(key, options)] = text;
    return asyncResult();
  },
  deleteValueWithKeyAsync(key: string, options: Options) {
    delete secure[place(key, options)];
    return asyncResult();
  },
};
