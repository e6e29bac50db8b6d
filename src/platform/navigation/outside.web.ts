import type { Screen } from './state';

/** The browser takes the focus from what is out of reach by itself. */
export const leaveField = (): void => {};

/** Neither the keyboard nor a screen reader nor a pointer gets there. */
export const outOfReach: object = { inert: true, 'aria-hidden': true };

/** Hidden screens keep their layout, or lists would lose their place. */
export const hidden: object = { visibility: 'hidden' };

/** A hidden overflow would still scroll, all screens with it, to a field that takes the focus while it slides in. */
export const clipped: object = { overflow: 'clip' };

export const frameId = ({ key }: Screen) => `screen-${key}`;

/** The element that had the focus last, for each screen's frame. */
const focused = new WeakMap<Element, HTMLElement>();

function rememberFocus({ target }: FocusEvent) {
  const frame = target instanceof HTMLElement && target.closest('[id^="screen-"]');
  if (frame) focused.set(frame, target);
}

/** The browser's Back button and Escape are the phone's back key. */
export function watchBack(press: () => void): () => void {
  // An entry of our own for the Back button to leave, put back each time.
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

/** Names the front screen in the address, for orientation only, and brings the focus to it if it got lost. */
export function followFront(front: Screen): void {
  history.replaceState(null, '', `#${encodeURIComponent(front.name)}`);
  const active = document.activeElement;
  if (active && active !== document.body && !active.closest('[inert]')) return;
  const frame = document.getElementById(frameId(front));
  const last = frame && focused.get(frame);
  (last?.isConnected ? last : frame)?.focus({ preventScroll: true });
}
