import type { Screen } from './state';

/** Does nothing, because browsers take the focus away from an inert screen by themselves. */
export const closeKeyboard = (): void => {};

/** Props for a covered view. They block the keyboard, the screen reader and the pointer. */
export const unreachableProps: object = { inert: true, 'aria-hidden': true };

/** Hides a screen but keeps its layout, because lists would otherwise lose their scroll position. */
export const hiddenStyle: object = { visibility: 'hidden' };

/**
 * Cuts off a screen at the edges while it slides in or out. With "hidden", the browser would scroll all screens if a
 * field of the new screen takes the focus during the slide.
 */
export const clippedStyle: object = { overflow: 'clip' };

export const frameId = ({ key }: Screen) => `screen-${key}`;

/** The element that last had the focus in each screen. The key is the outer DOM element of the screen. */
const lastFocusedElements = new WeakMap<Element, HTMLElement>();

function rememberFocus({ target }: FocusEvent) {
  const frame = target instanceof HTMLElement && target.closest('[id^="screen-"]');
  if (frame) lastFocusedElements.set(frame, target);
}

/** Treats the browser's Back button and Escape like the phone's back key. */
export function onBackKey(press: () => void): () => void {
  // Adds a history entry, so that the browser's Back button removes that entry and does not leave the page. Each press
  // needs a new entry.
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
 * Shows the name of the front screen in the browser's address, for developers. Moves the focus to that screen, unless
 * the focus is already on an element that is not covered.
 */
export function adaptToFrontScreen(front: Screen): void {
  history.replaceState(null, '', `#${encodeURIComponent(front.name)}`);
  const active = document.activeElement;
  if (active && active !== document.body && !active.closest('[inert]')) return;
  const frame = document.getElementById(frameId(front));
  const last = frame && lastFocusedElements.get(frame);
  (last?.isConnected ? last : frame)?.focus({ preventScroll: true });
}
