import { createListeners, guarded, type Sub } from '@/platform/events';
import { changeOf, type Screen, type State, shownScreens } from './state';
import type { BoundView, NavigationEvents, ScreenEvent } from './types';

type EventName = keyof NavigationEvents;

const listeners = new Map<EventName, ReturnType<typeof createListeners<unknown>>>();

function listenersOf(event: EventName) {
  const known = listeners.get(event) ?? createListeners<unknown>();
  listeners.set(event, known);
  return known;
}

export const send = <E extends EventName>(event: E, ...args: NavigationEvents[E]) => listenersOf(event).send(args);

let isLaunched = false;

export function tellLaunched() {
  if (isLaunched) return;
  isLaunched = true;
  send('appLaunched');
}

export function on<E extends EventName>(event: E, handler: (...args: NavigationEvents[E]) => void): Sub {
  const call = (args: unknown) => handler(...(args as NavigationEvents[E]));
  const sub = listenersOf(event).add(call);
  if (event !== 'appLaunched' || !isLaunched) return sub;
  // The event has already been sent, so this listener gets its own call, after the earlier listeners.
  let isWanted = true;
  queueMicrotask(() => {
    if (isWanted) guarded(() => call([]));
  });
  return {
    remove() {
      isWanted = false;
      sub.remove();
    },
  };
}

const eventOf = ({ id, name, passProps }: Screen): ScreenEvent => ({
  componentId: id,
  componentName: name,
  passProps,
});

/** The screens that have appeared and not disappeared since. */
const inView = new Map<number, ScreenEvent>();

export function tellGone(before: State, after: State) {
  const { disappeared, dismissed } = changeOf(before, after);
  for (const screen of disappeared) {
    inView.delete(screen.key);
    send('didDisappear', eventOf(screen));
  }
  const uncoveredId = shownScreens(after)[0]?.id ?? '';
  for (const { screens } of dismissed) {
    const { componentId, componentName } = eventOf(screens[0] as Screen);
    send('modalDismissed', { componentId, componentName, uncoveredId });
  }
}

export function tellAppeared(before: State, after: State) {
  for (const screen of changeOf(before, after).appeared) {
    const event = eventOf(screen);
    inView.set(screen.key, event);
    send('didAppear', event);
  }
}

/** If the view's screen is already in view, calls `didAppear` at once, because the view has missed that event. */
export function bind(boundView: BoundView, id = boundView.props?.componentId): Sub {
  const isOurs = ({ componentId }: { componentId: string }) => componentId === id;
  const subs = [
    on('didAppear', (event) => isOurs(event) && boundView.didAppear?.(event)),
    on('didDisappear', (event) => isOurs(event) && boundView.didDisappear?.(event)),
    on('buttonPressed', (event) => isOurs(event) && boundView.navigationButtonPressed?.({ buttonId: event.buttonId })),
  ];
  const missed = [...inView.values()].find(isOurs);
  if (missed) guarded(() => boundView.didAppear?.(missed));
  return {
    remove() {
      for (const sub of subs) sub.remove();
    },
  };
}
