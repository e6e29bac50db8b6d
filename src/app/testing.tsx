import { render } from '@testing-library/react-native';
import merge from 'lodash/merge';
import { VellsClient } from '@/core/client';
import { fillRuntime, type Runtime } from '@/core/runtime';
import { type VKADataSource, vellsDataSource } from '@/data';
import { NavigationHost, navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { createReduxStore, type RootState, setGlobalData } from '@/store';
import { showConfirmPopup } from '@/ui/popups';
import type { KLApp } from './frame/KLApp';
import { wrapScreen } from './frame/wrapScreen';
import { overlays, screens } from './screens';

type ScriptedReply<Operation> = Operation extends (...values: infer Values) => Promise<infer Reply>
  ? Partial<Reply> | Error | ((...values: Values) => unknown)
  : never;

type DeepPartial<T> = { [Key in keyof T]?: T[Key] extends object ? DeepPartial<T[Key]> : T[Key] };

export type Script = {
  /** What the back ends answer, by group and operation: a reply, an error, or a function of the arguments. */
  replies?: {
    [Group in keyof VKADataSource]?: {
      [Name in keyof VKADataSource[Group]]?: ScriptedReply<VKADataSource[Group][Name]>;
    };
  };
  /**
   * What the phone and outside services answer, by kind and operation. `device` also takes properties, such as `os`.
   */
  platform?: Record<string, Record<string, unknown>>;
  /** The initial content of the store. */
  state?: DeepPartial<RootState>;
};

/** Calls that need the running app. Tests get mocks, which they can check or replace. */
const appCalls = [
  'onLaunch',
  'fetchLaunchData',
  'fetchDataAfterGuestSignIn',
  'onResume',
  'hardRestart',
  'setActiveTab',
  'refreshBottomTabs',
  'renewDeepLinking',
  'handleDeepLink',
  'checkForMaintenance',
  'checkOnboardingStatus',
  'showReviewModal',
] satisfies (keyof Runtime)[];

let restoreFunctions: (() => void)[] = [];

afterEach(() => {
  for (const restore of restoreFunctions) restore();
  restoreFunctions = [];
  stage.reset();
});

function mockUntilTestEnds<Holder extends object>(
  holder: Holder,
  name: keyof Holder,
  run: (...values: unknown[]) => unknown,
) {
  const mock = jest.spyOn(holder, name as never).mockImplementation(run as never);
  restoreFunctions.push(() => mock.mockRestore());
}

function createReplyFunction(reply: unknown) {
  return async (...values: unknown[]) => {
    const result = typeof reply === 'function' ? await reply(...values) : reply;
    if (result instanceof Error) throw result;
    return result;
  };
}

/** Returns all screens that were opened, including popups, each with its name and props. */
export const getOpenedScreens = (showModal: jest.SpiedFunction<typeof navigation.showModal>) =>
  showModal.mock.calls.map(([layout]) => {
    const screen = 'stack' in layout ? layout.stack.children[0] : layout;
    return { name: screen?.component.name, ...screen?.component.passProps } as Record<string, unknown>;
  });

/**
 * Opens a screen as the app does, with its own store. Everything that the screen opens is rendered too, including
 * popups and toasts. A request without a scripted reply fails.
 */
export async function renderScreen(name: string, props: object = {}, { replies, platform, state }: Script = {}) {
  for (const [kind, answers] of Object.entries(platform ?? {})) {
    if (kind === 'device') stage.emit('device', 'change', answers);
    for (const [op, answer] of Object.entries(answers)) stage.scriptAnswer(kind, op, answer);
  }
  mockUntilTestEnds(VellsClient.getInstance().network, 'request', async (request) => {
    const { method, url } = request as { method: string; url: string };
    throw new Error(`No reply for ${method} ${url}`);
  });
  for (const [group, operations] of Object.entries(replies ?? {}))
    for (const [operation, reply] of Object.entries(operations))
      mockUntilTestEnds(vellsDataSource[group as keyof VKADataSource], operation as never, createReplyFunction(reply));

  const store = createReduxStore(merge({}, createReduxStore().getState(), state));
  // Hides the developer label, which is not part of the screen under test.
  store.dispatch(setGlobalData({ devMenuHidden: true }));
  fillRuntime({
    ...Object.fromEntries(appCalls.map((call) => [call, jest.fn(async () => {})])),
    showConfirmPopup,
  });
  const app = { store, appConfig: { screens, reducers: {} } } as unknown as KLApp;
  for (const [screen, load] of Object.entries(screens)) navigation.register(screen, () => wrapScreen(load(), app));
  for (const [overlay, load] of Object.entries(overlays)) navigation.register(overlay, load);

  // The root is set before anything is rendered, so that the screens of the last test do not appear again.
  await navigation.setRoot({ stack: { children: [{ component: { name, passProps: props } }] } });
  await render(<NavigationHost />);
  return store;
}
