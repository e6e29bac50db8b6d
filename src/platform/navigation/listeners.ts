import { createListeners, runSafely, type Subscription } from '@/platform/events';
import { compareStates, getVisibleScreens, type Screen, type State } from './state';
import type { BoundView, NavigationEvents, ScreenEvent } from './types';

type EventName = keyof NavigationEvents;

const listeners = new Map<EventName, ReturnType<typeof createListeners<unknown>>>();

function listenersOf(event: EventName) {
  const eventListeners = listeners.get(event) ?? createListeners<unknown>();
  listeners.set(event, eventListeners);
  return eventListeners;
}

export const sendEvent = <E extends EventName>(event: E, ...args: NavigationEvents[E]) => listenersOf(event).send(args);

let isLaunched = false;

export function sendAppLaunched() {
  if (isLaunched) return;
  isLaunched = true;
  sendEvent('appLaunched');
}

export function on<E extends EventName>(event: E, handler: (...args: NavigationEvents[E]) => void): Subscription {
  const call = (args: unknown) => handler(...(args as NavigationEvents[E]));
  const sub = listenersOf(event).add(call);
  if (event !== 'appLaunched' || !isLaunched) return sub;
  // "appLaunched" has already been sent, so the new listener gets a call of its own, after the listeners that were
  // added before it.
  let isSubscribed = true;
  queueMicrotask(() => {
    if (isSubscribed) runSafely(() => call([]));
  });
  return {
    remove() {
      isSubscribed = false;
      sub.remove();
    },
  };
}

const createScreenEvent = ({ id, name, passProps }: Screen): ScreenEvent => ({
  componentId: id,
  componentName: name,
  passProps,
});

/** The `didAppear` events of all screens that are visible now, by the key of the screen. */
const shownScreens = new Map<number, ScreenEvent>();

export function sendDisappeared(before: State, after: State) {
  const { disappeared, dismissed } = compareStates(before, after);
  for (const screen of disappeared) {
    shownScreens.delete(screen.key);
    sendEvent('didDisappear', createScreenEvent(screen));
  }
  const uncoveredId = getVisibleScreens(after)[0]?.id ?? '';
  for (const { screens } of dismissed) {
    const { componentId, componentName } = createScreenEvent(screens[0] as Screen);
    sendEvent('modalDismissed', { componentId, componentName, uncoveredId });
  }
}

export function sendAppeared(before: State, after: State) {
  for (const screen of compareStates(before, after).appeared) {
    const event = createScreenEvent(screen);
    shownScreens.set(screen.key, event);
    sendEvent('didAppear', event);
  }
}

/**
 * Calls the view's methods when events of its screen arrive. If the screen is already visible, calls `didAppear` at
 * once, because the view has missed that event.
 */
export function bind(boundView: BoundView, id = boundView.props?.componentId): Subscription {
  const isOurs = ({ componentId }: { componentId: string }) => componentId === id;
  const subs = [
    on('didAppear', (event) => isOurs(event) && boundView.didAppear?.(event)),
    on('didDisappear', (event) => isOurs(event) && boundView.didDisappear?.(event)),
    on('buttonPressed', (event) => isOurs(event) && boundView.navigationButtonPressed?.({ buttonId: event.buttonId })),
  ];
  const missedEvent = [...shownScreens.values()].find(isOurs);
  if (missedEvent) runSafely(() => boundView.didAppear?.(missedEvent));
  return {
    remove() {
      for (const sub of subs) sub.remove();
    },
  };
}
