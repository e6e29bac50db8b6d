import { device } from '@/platform/device';
import { changeInPlace, changeState, getRequestedState, runCommand } from './commands';
import {
  createScreen,
  createStack,
  describeRoot,
  describeScreen,
  describeStack,
  register,
  setDefaultOptions,
} from './layouts';
import { bind, on, sendEvent } from './listeners';
import type { State } from './state';
import * as states from './state';
import type { ComponentLayout, Options, Props, Root, Snapshot, StackLayout } from './types';

const ignoreError = () => {};

/** `byUser` is true after a press on the tab bar, and false if the app itself changes the tab. */
export function selectTab(selectedTabIndex: number, { byUser }: { byUser: boolean }) {
  const { stacks, tabs } = getRequestedState();
  const stack = stacks[selectedTabIndex];
  if (!tabs || !stack || (!byUser && tabs.selected === selectedTabIndex)) return;
  const isAgain = tabs.selected === selectedTabIndex;
  changeState((state) => states.selectTab(state, selectedTabIndex));
  sendEvent('tabSelected', { selectedTabIndex, unselectedTabIndex: tabs.selected, byUser });
  if (isAgain && stack.screens.length > 1 && device.os === 'ios') navigation.popToRoot(stack.id).catch(ignoreError);
}

/**
 * Moves between screens. An `id` can be that of a screen or of its stack. Each promise resolves when the transition is
 * over and all events have been sent. An impossible command rejects its promise and never throws.
 */
export const navigation = {
  register,
  setDefaultOptions,
  on,
  bind,

  async setRoot(root: Root): Promise<void> {
    const next: Pick<State, 'stacks' | 'tabs'> =
      'stack' in root ? { stacks: [createStack(root.stack)] } : createTabs(root.bottomTabs);
    await runCommand('setRoot', { layout: describeRoot(next) }, (state) => states.setRoot(state, next));
  },

  /** Resolves with the new screen's id. */
  async push(id: string, { component }: ComponentLayout): Promise<string> {
    const screen = createScreen(component);
    await runCommand('push', { componentId: id, layout: describeScreen(screen) }, (state) =>
      states.push(state, id, screen),
    );
    return screen.id;
  },

  /** Removes exactly this screen, even if others cover it. */
  async pop(id: string, options?: Options): Promise<string> {
    await runCommand('pop', { componentId: id, options }, (state) => states.pop(state, id));
    return id;
  },

  async popTo(id: string, options?: Options): Promise<string> {
    await runCommand('popTo', { componentId: id, options }, (state) => states.popTo(state, id));
    return id;
  },

  async popToRoot(id: string, options?: Options): Promise<string> {
    await runCommand('popToRoot', { componentId: id, options }, (state) => states.popToRoot(state, id));
    return id;
  },

  async setStackRoot(id: string, layout: ComponentLayout | ComponentLayout[]): Promise<void> {
    const screens = [layout].flat().map(({ component }) => createScreen(component));
    await runCommand('setStackRoot', { componentId: id, layout: screens[0] && describeScreen(screens[0]) }, (state) =>
      states.setStackRoot(state, id, screens),
    );
  },

  /** Resolves with the id of the modal's top screen when the modal is visible. */
  async showModal(layout: StackLayout | ComponentLayout): Promise<string> {
    const modal = createStack('stack' in layout ? layout.stack : { children: [layout] });
    await runCommand('showModal', { layout: describeStack(modal) }, (state) => states.showModal(state, modal));
    return states.getTopScreen(modal).id;
  },

  /** Accepts the id of the modal or of any screen in it. */
  async dismissModal(id: string, options?: Options): Promise<string> {
    await runCommand('dismissModal', { componentId: id, options }, (state) => states.dismissModal(state, id));
    return id;
  },

  async dismissAllModals(options?: Options): Promise<void> {
    await runCommand('dismissAllModals', { options }, states.dismissAllModals);
  },

  async showOverlay({ component }: ComponentLayout): Promise<string> {
    const overlay = createScreen(component);
    await runCommand('showOverlay', { layout: describeScreen(overlay) }, (state) => states.showOverlay(state, overlay));
    return overlay.id;
  },

  async dismissOverlay(id: string): Promise<void> {
    await runCommand('dismissOverlay', { componentId: id }, (state) => states.dismissOverlay(state, id));
  },

  /**
   * Changes the options of a screen or of the tabs. Also selects a tab if `options.bottomTabs` has a `currentTabIndex`
   * or `currentTabId`, unless the screen is in a modal.
   */
  mergeOptions(id: string, options: Options): void {
    void changeInPlace((state) => states.changeOptions(state, id, options));
    const tab = states.getRequestedTabIndex(getRequestedState(), id, options);
    if (tab !== undefined) selectTab(tab, { byUser: false });
  },

  async updateProps(id: string, props: Props): Promise<void> {
    const { key } = states.getScreenOrOverlay(getRequestedState(), id);
    await changeInPlace((state) =>
      states.withScreen(state, key, (screen) => ({ ...screen, passProps: { ...screen.passProps, ...props } })),
    );
  },

  tree(): Snapshot {
    const state = getRequestedState();
    return {
      root: describeRoot(state),
      modals: state.modals.map(describeStack),
      overlays: state.overlays.map(describeScreen),
      front: states.getVisibleScreens(state)[0]?.id,
    };
  },
};

function createTabs({
  id = 'bottomTabs',
  children,
  options = {},
}: Extract<Root, { bottomTabs: unknown }>['bottomTabs']) {
  const { currentTabIndex = 0, currentTabId, ...bottomTabs } = options.bottomTabs ?? {};
  const indexById = children.findIndex(({ stack }) =>
    [stack.id, ...stack.children.map(({ component }) => component.id)].includes(currentTabId ?? ''),
  );
  const requestedIndex = currentTabId === undefined ? currentTabIndex : indexById;
  const selected = children[requestedIndex] ? requestedIndex : 0;
  // Only the selected tab is loaded now. The others are loaded when they are visited, or when the app is idle.
  const stacks = children.map(({ stack }, at) => createStack(stack, { isLoaded: at === selected }));
  if (!stacks.length) throw new Error('The tabs need a stack');
  return { stacks, tabs: { id, selected, options: { ...options, bottomTabs } } };
}
