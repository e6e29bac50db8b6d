import { createListeners } from '@/platform/events';
import { emptyState, getTopScreen, getVisibleScreens, type Screen, type ScreenStack, type State } from './state';

export type Motion = {
  kind: 'push' | 'pop' | 'showModal' | 'dismissModal';
  /** The key of the screen or modal that moves. */
  key: number;
  fades: boolean;
};

/** What the navigation host draws. */
export type View = {
  state: State;
  /** The previous state. Its screens stay mounted until all events have been sent. */
  before?: State;
  motion?: Motion;
};

const changeListeners = createListeners<void>();
let currentView: View = { state: emptyState };
let mountedHostCount = 0;
let pendingDraws: (() => void)[] = [];

function resolvePendingDraws() {
  const resolved = pendingDraws;
  pendingDraws = [];
  for (const resolve of resolved) resolve();
}

export const view = {
  current: () => currentView,
  onChange(listener: () => void) {
    const { remove } = changeListeners.add(listener);
    return remove;
  },
  /** Resolves when the screens are mounted and their effects have run, or at once if no navigation host is mounted. */
  draw(next: View): Promise<void> {
    currentView = next;
    if (!mountedHostCount) return Promise.resolve();
    const completion = new Promise<void>((resolve) => pendingDraws.push(resolve));
    changeListeners.send();
    return completion;
  },
  resolvePendingDraws,
  attach() {
    mountedHostCount += 1;
    return () => {
      mountedHostCount -= 1;
      if (!mountedHostCount) resolvePendingDraws();
    };
  },
};

export const isClosing = ({ motion }: View) => motion?.kind === 'pop' || motion?.kind === 'dismissModal';

/** Merges two lists. Items of the first list keep their positions, so that React does not move mounted screens. */
function mergeByKey<T extends { key: number }>(
  before: readonly T[],
  after: readonly T[],
  join: (a: T, b: T) => T,
): T[] {
  const merged = before.map((old) => {
    const now = after.find(({ key }) => key === old.key);
    return now ? join(old, now) : old;
  });
  return [...merged, ...after.filter(({ key }) => !before.some((old) => old.key === key))];
}

const joinScreens = (_: Screen, now: Screen) => now;
const joinStacks = (old: ScreenStack, now: ScreenStack) =>
  old === now ? now : { ...now, screens: mergeByKey(old.screens, now.screens, joinScreens) };

export function getMountedStacks({ state, before }: View): Pick<State, 'stacks' | 'modals'> {
  if (!before) return state;
  return {
    stacks: mergeByKey(before.stacks, state.stacks, joinStacks),
    modals: mergeByKey(before.modals, state.modals, joinStacks),
  };
}

/**
 * How a screen is shown. "front": the shopper can use it. "seen": visible below a popup or during a transition.
 * "hidden": not visible.
 */
export type Visibility = 'front' | 'seen' | 'hidden';

export function createVisibilityLookup({ state, before, motion }: View): (key: number) => Visibility {
  const [front, ...below] = getVisibleScreens(state).map(({ key }) => key);
  const visibleKeys = new Set([...below, ...(before && motion ? getVisibleScreens(before).map(({ key }) => key) : [])]);
  return (key) => (key === front ? 'front' : visibleKeys.has(key) ? 'seen' : 'hidden');
}

/** Returns the transition between two states. There is none if only the tab or the root changes. */
export function getTransition(before: State, after: State): Motion | undefined {
  const [old] = getVisibleScreens(before);
  const [next] = getVisibleScreens(after);
  if (!old || !next || old.key === next.key) return;
  const isIn = (stacks: readonly ScreenStack[], { key }: ScreenStack) => stacks.some((stack) => stack.key === key);
  const moving = (kind: Motion['kind'], { key }: { key: number }, { options }: Screen): Motion | undefined => {
    const { animations = {}, modalPresentationStyle } = options;
    if (animations[kind]?.enabled === false) return;
    // There are no transitions with shared elements, so the screen fades instead.
    const isMorph = Object.values(animations).some((motion) => motion?.sharedElementTransitions);
    return { kind, key, fades: isMorph || modalPresentationStyle === 'overCurrentContext' };
  };

  const [oldModal, newModal] = [before.modals.at(-1), after.modals.at(-1)];
  if (newModal && !isIn(before.modals, newModal)) return moving('showModal', newModal, getTopScreen(newModal));
  if (oldModal && !isIn(after.modals, oldModal)) return moving('dismissModal', oldModal, getTopScreen(oldModal));
  const holds = (state: State, a: Screen, b: Screen) =>
    [...state.stacks, ...state.modals].some(({ screens }) =>
      [a, b].every(({ key }) => screens.some((screen) => screen.key === key)),
    );
  if (holds(after, old, next)) return moving('push', next, next);
  if (holds(before, old, next)) return moving('pop', old, old);
}
