import type { ComponentType } from 'react';
import { isTranslucent, mergeOptions } from './options';
import type { Options, Props } from './types';

export type Screen = {
  /** Unique for each opened screen, while several screens can have the same `id`. */
  key: number;
  id: string;
  name: string;
  passProps: Props;
  options: Options;
  /** Undefined until the screen is loaded, for example in a tab that has not been visited. */
  component?: ComponentType<never>;
};

/** The last screen is on top. */
export type ScreenStack = { key: number; id: string; screens: readonly Screen[]; options: Options };

export type Tabs = { id: string; options: Options; selected: number };

export type State = {
  /** One stack, or one for each tab. */
  stacks: readonly ScreenStack[];
  tabs?: Tabs;
  /** Each modal is a stack of its own. The last one is on top. */
  modals: readonly ScreenStack[];
  overlays: readonly Screen[];
};

export const emptyState: State = { stacks: [], modals: [], overlays: [] };

type FoundScreen = { stack: ScreenStack; screen: Screen };

export const getTopScreen = (stack: ScreenStack) => stack.screens.at(-1) as Screen;
export const getAllStacks = (state: State) => [...state.stacks, ...state.modals];
export const getAllScreens = (state: State) => getAllStacks(state).flatMap((stack) => stack.screens);
export const isMounted = (state: State, { key }: Screen) =>
  [...getAllScreens(state), ...state.overlays].some((screen) => screen.key === key && screen.component);
const getSelectedStack = (state: State) => state.stacks[state.tabs?.selected ?? 0];

/** Finds a screen by its own id or by the id of its stack. If several screens match, returns the newest one. */
export function findScreen(state: State, id: string): FoundScreen | undefined {
  const places = getAllStacks(state).flatMap((stack) => stack.screens.map((screen) => ({ stack, screen })));
  const newest = (matches: FoundScreen[]) => matches.sort((a, b) => b.screen.key - a.screen.key)[0];
  return (
    newest(places.filter(({ screen }) => screen.id === id)) ?? newest(places.filter(({ stack }) => stack.id === id))
  );
}

function findOrThrow(state: State, id: string): FoundScreen {
  const place = findScreen(state, id);
  if (!place) throw new Error(`There is no screen "${id}"`);
  return place;
}

function withStack(state: State, key: number, change: (stack: ScreenStack) => ScreenStack): State {
  const changed = (stacks: readonly ScreenStack[]) =>
    stacks.some((stack) => stack.key === key)
      ? stacks.map((stack) => (stack.key === key ? change(stack) : stack))
      : stacks;
  return { ...state, stacks: changed(state.stacks), modals: changed(state.modals) };
}

const withScreens = (state: State, { key }: ScreenStack, screens: readonly Screen[]): State =>
  withStack(state, key, (stack) => ({ ...stack, screens }));

/** Returns the state with one changed screen. Returns an unchanged copy if the state does not contain that screen. */
export function withScreen(state: State, key: number, change: (screen: Screen) => Screen): State {
  const changed = (screens: readonly Screen[]) =>
    screens.map((screen) => (screen.key === key ? change(screen) : screen));
  const stack = getAllStacks(state).find(({ screens }) => screens.some((screen) => screen.key === key));
  return stack ? withScreens(state, stack, changed(stack.screens)) : { ...state, overlays: changed(state.overlays) };
}

/** Replaces the root and removes all modals. Overlays stay. */
export const setRoot = (state: State, { stacks, tabs }: Pick<State, 'stacks' | 'tabs'>): State => ({
  stacks,
  tabs,
  modals: [],
  overlays: state.overlays,
});

export function push(state: State, id: string, screen: Screen): State {
  const { stack } = findOrThrow(state, id);
  return withScreens(state, stack, [...stack.screens, screen]);
}

/** Removes exactly this screen, even if others cover it. */
export function pop(state: State, id: string): State {
  const { stack, screen } = findOrThrow(state, id);
  if (screen === stack.screens[0]) throw new Error(`"${id}" is the first screen of its stack`);
  return withScreens(
    state,
    stack,
    stack.screens.filter((each) => each !== screen),
  );
}

export function popTo(state: State, id: string): State {
  const { stack, screen } = findOrThrow(state, id);
  return withScreens(state, stack, stack.screens.slice(0, stack.screens.indexOf(screen) + 1));
}

export function popToRoot(state: State, id: string): State {
  const { stack } = findOrThrow(state, id);
  return withScreens(state, stack, stack.screens.slice(0, 1));
}

export function setStackRoot(state: State, id: string, screens: Screen[]): State {
  if (!screens.length) throw new Error('A stack needs a screen');
  return withScreens(state, findOrThrow(state, id).stack, screens);
}

export const showModal = (state: State, modal: ScreenStack): State => ({ ...state, modals: [...state.modals, modal] });

const staysOpen = ({ screens }: ScreenStack) => screens.some(({ options }) => options.staysOpen);

export function dismissModal(state: State, id: string): State {
  const { stack } = findOrThrow(state, id);
  if (!state.modals.includes(stack)) throw new Error(`"${id}" is in no modal`);
  if (staysOpen(stack)) throw new Error(`"${id}" must not go yet`);
  return { ...state, modals: state.modals.filter((modal) => modal !== stack) };
}

/**
 * Closes all modals, except a modal that must stay open and the modals below it: one of them has opened it and waits
 * for its result.
 */
export function dismissAllModals(state: State): State {
  const modals = state.modals.slice(0, state.modals.findLastIndex(staysOpen) + 1);
  return modals.length < state.modals.length ? { ...state, modals } : state;
}

export const showOverlay = (state: State, overlay: Screen): State => ({
  ...state,
  overlays: [...state.overlays, overlay],
});

export function dismissOverlay(state: State, id: string): State {
  const overlays = state.overlays.filter((overlay) => overlay.id !== id);
  if (overlays.length === state.overlays.length) throw new Error(`There is no overlay "${id}"`);
  return { ...state, overlays };
}

const findScreenOrOverlay = (state: State, id: string): Screen | undefined =>
  findScreen(state, id)?.screen ?? state.overlays.find((overlay) => overlay.id === id);

export function getScreenOrOverlay(state: State, id: string): Screen {
  const screen = findScreenOrOverlay(state, id);
  if (!screen) throw new Error(`There is no screen "${id}"`);
  return screen;
}

/**
 * Returns the state with changed options of a screen or of the tabs. Ignores an unknown id, because callers also change
 * the tab of the bag, which does not always exist.
 */
export function changeOptions(state: State, id: string, options: Options): State {
  const { currentTabIndex, currentTabId, ...bottomTabs } = options.bottomTabs ?? {};
  const lastingOptions = options.bottomTabs ? { ...options, bottomTabs } : options;
  if (state.tabs && state.tabs.id === id)
    return { ...state, tabs: { ...state.tabs, options: mergeOptions(state.tabs.options, lastingOptions) } };
  const screen = findScreenOrOverlay(state, id);
  if (!screen) return state;
  const changed = withScreen(state, screen.key, (before) => ({
    ...before,
    options: mergeOptions(before.options, lastingOptions),
  }));
  const stack = findScreen(state, id)?.stack;
  if (!stack || !options.bottomTab) return changed;
  // Also stores the tab's options in the stack, so that they stay when the screen is replaced.
  return withStack(changed, stack.key, (before) => ({
    ...before,
    options: mergeOptions(before.options, { bottomTab: options.bottomTab }),
  }));
}

/**
 * Returns the index of the tab that the options select. Returns undefined if they select none, or if `id` is not part
 * of the tabs.
 */
export function getRequestedTabIndex(state: State, id: string, { bottomTabs }: Options): number | undefined {
  const { currentTabIndex, currentTabId } = bottomTabs ?? {};
  const stack = findScreen(state, id)?.stack;
  if (!state.tabs || (state.tabs.id !== id && !(stack && state.stacks.includes(stack)))) return;
  const target = currentTabId === undefined ? undefined : findScreen(state, currentTabId)?.stack;
  const index = target ? state.stacks.indexOf(target) : (currentTabIndex ?? -1);
  return state.stacks[index] ? index : undefined;
}

export const selectTab = (state: State, selected: number): State =>
  state.tabs && state.tabs.selected !== selected ? { ...state, tabs: { ...state.tabs, selected } } : state;

/** Options of the visible screen override those of its stack and of the tab bar. */
export function getTabBarOptions(state: State): NonNullable<Options['bottomTabs']> {
  const root = getSelectedStack(state);
  const options = root ? [root.options, getTopScreen(root).options] : [];
  return mergeOptions(state.tabs?.options, ...options).bottomTabs ?? {};
}

/**
 * Returns the screens that the shopper can see, front screen first. Only a translucent popup leaves the screen below it
 * visible.
 */
export function getVisibleScreens(state: State): Screen[] {
  const visibleScreens: Screen[] = [];
  for (const modal of [...state.modals].reverse()) {
    const top = getTopScreen(modal);
    visibleScreens.push(top);
    if (!isOverCurrentContext(modal) || !isTranslucent(top.options)) return visibleScreens;
  }
  const root = getSelectedStack(state);
  return root ? [...visibleScreens, getTopScreen(root)] : visibleScreens;
}

export const isOverCurrentContext = (modal: ScreenStack) =>
  modal.screens[0]?.options.modalPresentationStyle === 'overCurrentContext';

export type StateChanges = { disappeared: Screen[]; dismissed: ScreenStack[]; appeared: Screen[]; removed: Screen[] };

/**
 * Returns which screens and modals have appeared, disappeared or been removed. Each list has the sequence in which its
 * events are sent.
 */
export function compareStates(before: State, after: State): StateChanges {
  const missing = (screens: Screen[], others: Screen[]) =>
    screens.filter(({ key }) => !others.some((other) => other.key === key));
  const [shownBefore, shownAfter] = [getVisibleScreens(before), getVisibleScreens(after)];
  return {
    disappeared: missing(shownBefore, shownAfter),
    dismissed: before.modals.filter(({ key }) => !after.modals.some((modal) => modal.key === key)).reverse(),
    // The front screen comes last, because listeners remember the last one as the current screen.
    appeared: missing(shownAfter, shownBefore).reverse(),
    removed: missing(getAllScreens(before), getAllScreens(after)),
  };
}
