import type { AxiosAdapter, AxiosStatic } from 'axios';

type TestingLibrary = typeof import('@testing-library/react-native');
type Storage = typeof import('@react-native-async-storage/async-storage')['default'];
export type StoredData = [key: string, text: string | null][];

/** The app's clocks run ten times faster, so that the test does not have to wait for a toast to disappear. */
const clockSpeed = 10;
const { setTimeout: later } = globalThis;
const realClocks = [Date, performance].map((clock) => ({ clock, now: clock.now.bind(clock), opened: clock.now() }));

export const pause = (milliseconds: number) => new Promise<void>((resolve) => later(resolve, milliseconds));

let timers: ReturnType<typeof setTimeout>[] = [];

/** Call this after each test. Otherwise, an app that has ended would stay in memory until its last timer fires. */
export function clearTimers() {
  timers.forEach(clearTimeout);
  timers = [];
}

export function speedUpClocks() {
  for (const { clock, now, opened } of realClocks) clock.now = () => opened + (now() - opened) * clockSpeed;
  const setFastTimeout = (run: (...values: unknown[]) => void, time = 0, ...values: unknown[]) => {
    const timer = later(run, time / clockSpeed, ...values);
    timers.push(timer);
    return timer;
  };
  globalThis.setTimeout = setFastTimeout as unknown as typeof setTimeout;
}

/** Creates a new promise for each call, because a shared one would keep everything in memory that waits for it. */
const waitForever = () => new Promise<never>(() => {});

/** Counts the open requests. After the app has ended, it sends no more requests and gets no more answers. */
function watchNetwork() {
  const axios = require('axios') as AxiosStatic;
  const send = axios.getAdapter(axios.defaults.adapter);
  const network = { open: 0, isEnded: false, repeats: false };
  const ask = (request: Parameters<AxiosAdapter>[0]) =>
    send(request).then(
      (reply) => ({ reply }),
      (failure: { response?: unknown }) => ({ failure }),
    );
  const adapter: AxiosAdapter = async (request) => {
    if (network.isEnded) return waitForever();
    network.open += 1;
    let answer = await ask(request);
    // Some phones repeat a GET request by themselves if the connection breaks. The app only gets the second answer.
    const isRepeated = network.repeats && request.method === 'get';
    if ('failure' in answer && !answer.failure.response && isRepeated) answer = await ask(request);
    network.open -= 1;
    if (network.isEnded) return waitForever();
    if ('failure' in answer) throw answer.failure;
    return answer.reply;
  };
  axios.defaults.adapter = adapter;
  return network;
}

type Tree = ReturnType<typeof import('@/platform/navigation')['navigation']['tree']>;
type Node = Tree['overlays'][number];
const findScreens = ({ root, modals, overlays }: Tree): Node[] => {
  const within = (node: Node): Node[] => [node, ...node.children.flatMap(within)];
  return [...(root ? [root] : []), ...modals, ...overlays].flatMap(within);
};

/**
 * A fault that lasts as long as the app runs: the analytics service never answers, or the phone cannot store anything.
 */
export type LastingFault = 'analytics' | 'storage';

/** Makes the storage reject every write. Returns the data that the app has tried to store. */
function refuseWrites(storage: Storage) {
  const refused = new Map<string, string>();
  const { multiRemove } = storage;
  storage.setItem = async (key, text) => {
    refused.set(key, text);
    throw new Error('The disk is full');
  };
  storage.multiRemove = async (keys) => {
    for (const key of keys) refused.delete(key);
    await multiRemove(keys);
  };
  return refused;
}

type StartOptions = { link?: string; trouble?: LastingFault };

/** Starts the whole app with fresh modules, and with the data that the last app run has left on the phone. */
export async function startApp(environment: object, stored: StoredData, { link, trouble }: StartOptions = {}) {
  jest.resetModules();
  const network = watchNetwork();
  // The mock of this package has no default export, so `require` returns the storage itself.
  const storage = require('@react-native-async-storage/async-storage') as Storage;
  await storage.multiSet(stored.map(([key, text]) => [key, text ?? '']));
  const refused = trouble === 'storage' ? refuseWrites(storage) : new Map<string, string>();
  const { setEnvironment } = require('@/env') as typeof import('@/env');
  setEnvironment(environment as Parameters<typeof setEnvironment>[0]);

  // `pure` does not register a clean-up after each test. This test renders the app several times and cleans up itself.
  const { act, cleanup, fireEvent, render } = require('@testing-library/react-native/pure') as TestingLibrary;
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  const { createElement } = require('react') as typeof import('react');
  const { NavigationHost, navigation } = require('@/platform/navigation') as typeof import('@/platform/navigation');
  const { stage } = require('@/platform/stage') as typeof import('@/platform/stage');
  const { chainActionCreators, getState, requestResult } = require('@/store') as typeof import('@/store');
  const { vellsDataSource } = require('@/data') as typeof import('@/data');
  const { runtime } = require('@/core/runtime') as typeof import('@/core/runtime');
  const { credentialStore } = require('@/core/credentialStore') as typeof import('@/core/credentialStore');
  const { VellsClient } = require('@/core/client') as typeof import('@/core/client');
  const { env } = require('@/env') as typeof import('@/env');
  // The shop delivers only within its own country, so the phone is set to this country.
  stage.emit('device', 'change', { locale: `en-${env.app.vells.countryCode}` });
  if (link) stage.scriptAnswer('links', 'initial', link);
  if (trouble === 'analytics')
    for (const call of ['track', 'screen', 'identify', 'flush', 'reset'])
      stage.scriptAnswer('analytics', call, waitForever);
  require('../App');
  // Waits a moment, because the app must have created the store before anything is rendered.
  await pause(20);
  const { container } = await render(createElement(NavigationHost));

  const appeared = new Set<string>();
  navigation.on('didAppear', ({ componentName }) => appeared.add(componentName));
  const readStorage = async () => [...(await storage.multiGet(await storage.getAllKeys())), ...refused] as StoredData;
  return {
    act,
    container,
    fireEvent,
    stage,
    getState,
    readStorage,
    /** The name of the screen in front. A stack may have the same id as its first screen, but it has no name. */
    front: () => findScreens(navigation.tree()).find(({ id, name }) => name && id === navigation.tree().front)?.name,
    /** True if the screen is open, or has been opened and closed since the last call. */
    hasOpened: (screen: string) =>
      appeared.delete(screen) || findScreens(navigation.tree()).some(({ name }) => name === screen),
    isMember: async () => (await credentialStore.getRefreshToken()) !== undefined,
    async tokens() {
      const client = VellsClient.getInstance();
      const access = client.hasHybrisAuthInfo() ? client.getHybrisAccessToken() : undefined;
      return [access, await credentialStore.getRefreshToken()].flatMap((token) => token || []);
    },
    hasFailedToAdd: () => requestResult(getState(), 'cart', 'addCartItem')?.error !== undefined,
    isWaiting: () => network.open > 0,
    repeatRequests: (repeats: boolean) => {
      network.repeats = repeats;
    },
    /** Prepares a member who has filled the bag on an earlier day. Uses the app's functions instead of its screens. */
    async signInAndFillBag(visitor: { username: string; password: string }, variantCodes: string[]) {
      await vellsDataSource.auth.login(visitor);
      const { dispatch } = runtime;
      for (const variantCode of variantCodes)
        await chainActionCreators().cart.addCartItem(dispatch, { variantCode, quantity: 1 });
    },
    /** Ends the app at once, as a phone does. Resolves to the data that remains on the phone. */
    async end() {
      network.isEnded = true;
      const left = await readStorage();
      await cleanup();
      return left;
    },
  };
}

export type App = Awaited<ReturnType<typeof startApp>>;
export type Element = App['container'];
