import type { AxiosAdapter, AxiosStatic } from 'axios';

type Library = typeof import('@testing-library/react-native');
type Storage = typeof import('@react-native-async-storage/async-storage')['default'];
export type Stored = [key: string, text: string | null][];

/** The app's clocks run so much faster than the wall's: nobody waits for a toast to go. */
const haste = 10;
const { setTimeout: later } = globalThis;
const clocks = [Date, performance].map((clock) => ({ clock, now: clock.now.bind(clock), opened: clock.now() }));

export const pause = (milliseconds: number) => new Promise<void>((done) => later(done, milliseconds));

export function hurry() {
  for (const { clock, now, opened } of clocks) clock.now = () => opened + (now() - opened) * haste;
  const hasty = (run: (...values: unknown[]) => void, time = 0, ...values: unknown[]) => {
    const timer: { unref?: () => void } = Object(later(run, time / haste, ...values));
    // What an ended app still waits for keeps no test from ending.
    timer.unref?.();
    return timer;
  };
  globalThis.setTimeout = hasty as unknown as typeof setTimeout;
}

const never = new Promise<never>(() => {});

/** Counts what is under way. Once the app has ended it sends nothing and hears no answer. */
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
    if (network.isEnded) return never;
    network.open += 1;
    let answer = await ask(request);
    // Phones read again by themselves when a connection breaks: the app hears of the second attempt only.
    const isRepeated = network.repeats && request.method === 'get';
    if ('failure' in answer && !answer.failure.response && isRepeated) answer = await ask(request);
    network.open -= 1;
    if (network.isEnded) return never;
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

/** What is broken for as long as the app runs: the analytics service never answers, or the phone stores nothing. */
export type Trouble = 'analytics' | 'storage';

/** Rejects each write. Returns what the app tried to store. */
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

type Start = { link?: string; trouble?: Trouble };

/** Starts the whole app with modules of its own and what its last start has left on the phone. */
export async function startApp(environment: object, stored: Stored, { link, trouble }: Start = {}) {
  jest.resetModules();
  const network = watchNetwork();
  // The package's own stand-in has no default export.
  const storage = require('@react-native-async-storage/async-storage') as Storage;
  await storage.multiSet(stored.map(([key, text]) => [key, text ?? '']));
  const refused = trouble === 'storage' ? refuseWrites(storage) : new Map<string, string>();
  const { setEnvironment } = require('@/env') as typeof import('@/env');
  setEnvironment(environment as Parameters<typeof setEnvironment>[0]);

  // Without the hooks that end what a test has drawn: this one draws often.
  const { act, cleanup, fireEvent, render } = require('@testing-library/react-native/pure') as Library;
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
  // Whoever lives in another country has no address to which the shop sends.
  stage.emit('device', 'change', { locale: `en-${env.app.vells.countryCode}` });
  if (link) stage.on('links', 'initial', link);
  if (trouble === 'analytics')
    for (const call of ['track', 'screen', 'identify', 'flush', 'reset']) stage.on('analytics', call, () => never);
  require('../App');
  // The store is there before anything is drawn.
  await pause(20);
  const { container } = await render(createElement(NavigationHost));

  const appeared = new Set<string>();
  navigation.on('didAppear', ({ componentName }) => appeared.add(componentName));
  const read = async () => [...(await storage.multiGet(await storage.getAllKeys())), ...refused] as Stored;
  return {
    act,
    container,
    fireEvent,
    stage,
    getState,
    read,
    /** The screen that lies in front. */
    front: () => findScreens(navigation.tree()).find(({ id }) => id === navigation.tree().front)?.name,
    /** Also if he has closed it again since that was asked last. */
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
    /** What he has done on an earlier day. */
    async signInAndFillBag(visitor: { username: string; password: string }, variantCodes: string[]) {
      await vellsDataSource.auth.login(visitor);
      const { dispatch } = runtime;
      for (const variantCode of variantCodes)
        await chainActionCreators().cart.addCartItem(dispatch, { variantCode, quantity: 1 });
    },
    /** As the phone ends it: at once. Gives what is left. */
    async end() {
      network.isEnded = true;
      const left = await read();
      await cleanup();
      return left;
    },
  };
}

export type App = Awaited<ReturnType<typeof startApp>>;
export type Element = App['container'];
