import { cookies, keyValueStore, secure } from '@/platform/storage';
import { createSecureStore } from './core';

const store = { android: 'Vells-Prefs', ios: 'Vells-Service' };
const otherStore = { android: 'Other-Prefs', ios: 'Other-Service' };

/** A vault with the limits of a phone: short texts, plain names, and no list of its entries. */
function createPhoneVault() {
  const entries = new Map<string, string>();
  const vault = {
    get: async (name: string) => entries.get(name) ?? null,
    set: async (name: string, text: string) => {
      if (!/^[\w.-]+$/.test(name) || Buffer.byteLength(text) > 2000) throw new Error(`${name} is refused`);
      entries.set(name, text);
    },
    remove: async (name: string) => void entries.delete(name),
  };
  return { vault, entries };
}

test.each([
  ['short', 'abc'],
  ['empty', ''],
  ['longer than an entry', 'ü1'.repeat(2500)],
  ['made of characters with four bytes', '🏄'.repeat(700)],
])('the secure store keeps a text that is %s', async (_name, text) => {
  const { vault, entries } = createPhoneVault();
  const secure = createSecureStore(vault);
  await secure.set('refreshToken-vells', 'x'.repeat(4000), store);
  await secure.set('refreshToken-vells', text, store);
  expect(await secure.get('refreshToken-vells', store)).toBe(text);
  expect(await secure.all(store)).toEqual([[{ key: 'refreshToken-vells', value: text }]]);
  await secure.remove('refreshToken-vells', store);
  expect(await secure.get('refreshToken-vells', store)).toBeNull();
  expect(await secure.all(store)).toEqual([[]]);
  expect([...entries.keys()]).toEqual(['index']);
});

test('several items can be stored at the same time', async () => {
  const secure = createSecureStore(createPhoneVault().vault);
  await Promise.all(['a', 'b', 'c'].map((key) => secure.set(key, `${key}!`, store)));
  const [items] = await secure.all(store);
  expect(items?.map(({ value }) => value)).toEqual(['a!', 'b!', 'c!']);
});

test('a new installation does not get the items of a deleted one', async () => {
  const { vault, entries } = createPhoneVault();
  let isKnown = false;
  const installation = {
    isKnown: async () => isKnown,
    remember: async () => {
      isKnown = true;
    },
  };
  const start = () => createSecureStore({ ...vault, installation });
  await start().set('token', 'x'.repeat(4000), store);
  expect(await start().get('token', store)).toBe('x'.repeat(4000));
  isKnown = false;
  expect(await start().get('token', store)).toBeNull();
  expect(entries.size).toBe(0);
  await start().set('token', 'new', store);
  expect(await start().get('token', store)).toBe('new');
});

test('a write that fails halfway keeps the old text, and later writes work', async () => {
  const { vault } = createPhoneVault();
  const secure = createSecureStore(vault);
  await secure.set('token', 'old'.repeat(1000), store);
  const { set } = vault;
  let left = 2;
  vault.set = async (name, text) => {
    if (left-- === 0) throw new Error('The phone is full');
    return set(name, text);
  };
  await expect(secure.set('token', 'new'.repeat(1000), store)).rejects.toThrow('The phone is full');
  expect(await secure.get('token', store)).toBe('old'.repeat(1000));
  await secure.set('token', 'new', store);
  expect(await secure.get('token', store)).toBe('new');
});

test('clearing the key-value store keeps the secure store', async () => {
  await keyValueStore.set('country', 'US');
  await keyValueStore.set('language', 'en');
  await secure.set('token', 'abc', store);
  expect(await keyValueStore.keys()).toEqual(['country', 'language']);
  expect(await keyValueStore.getMany(['language', 'none'])).toEqual([
    ['language', 'en'],
    ['none', null],
  ]);
  await keyValueStore.remove('language');
  expect(await keyValueStore.get('language')).toBeNull();
  await keyValueStore.clear();
  expect(await keyValueStore.keys()).toEqual([]);
  expect(await secure.get('token', store)).toBe('abc');
  expect(await secure.get('token', otherStore)).toBeNull();
});

test('without the browser’s cookie store there are no cookies, and clearing them does not fail', async () => {
  await cookies.clearAll();
  expect(await cookies.all()).toEqual({});
});
