import type { Screen } from './state';

/** Does nothing, because browsers take the focus away from an inert screen by themselves. */
export const closeKeyboard = (): void => {};

/** Blocks the keyboard, the screen reader and the pointer. */
export const unreachableProps: object = { inert: true, 'aria-hidden': true };

/** Hidden screens keep their layout, because lists would otherwise lose their scroll position. */
export const hiddenStyle: object = { visibility: 'hidden' };

/** Not "hidden": if a field takes the focus while its screen slides in, the browser would scroll all screens to it. */
export const clippedStyle: object = { overflow: 'clip' };

export const frameId = ({ key }: Screen) => `screen-${key}`;

/** The element that last had the focus, by the frame of its screen. */
const focused = new WeakMap<Element, HTMLElement>();

function rememberFocus({ target }: FocusEvent) {
  const frame = target instanceof HTMLElement && target.closest('[id^="screen-"]');
  if (frame) focused.set(frame, target);
}

/** Treats the browser's Back button and Escape like the phone's back key. */
export function onBackKey(press: () => void): () => void {
  // Adds a history entry, so that the Back button leaves that entry and not the page. Each press uses it up.
  const guard = () => history.pushState(null, '', location.href);
  const onBack = () => {
    guard();
    press();
  };
  const onKey = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && !event.defaultPrevented) press();
  };
  guard();
  addEventListener('popstate', onBack);
  addEventListener('keydown', onKey);
  addEventListener('focusin', rememberFocus);
  return () => {
    removeEventListener('popstate', onBack);
    removeEventListener('keydown', onKey);
    removeEventListener('focusin', rememberFocus);
  };
}

/**
 * Shows the name of the front screen in the address, for developers. Moves the focus to that screen if no reachable
 * element has it.
 */
export function adaptToFrontScreen(front: Screen): void {
  history.replaceState(null, '', `#${encodeURIComponent(front.name)}`);
  const active = document.activeElement;
  if (active && active !== document.body && !active.closest('[inert]')) return;
  const frame = document.getElementById(frameId(front));
  const last = frame && focused.get(frame);
  (last?.isConnected ? last : frame)?.focus({ preventScroll: true });
}
