import { lockAsync, OrientationLock } from 'expo-screen-orientation';
import { BackHandler, Keyboard } from 'react-native';
import { announce } from '@/platform/device';
import { isTranslucent } from './options';
import type { Screen } from './state';

/** Handles the phone's back key. Without this handler, every press would leave the app. */
export function onBackKey(press: () => void): () => void {
  const sub = BackHandler.addEventListener('hardwareBackPress', () => {
    press();
    return true;
  });
  return () => sub.remove();
}

/**
 * Closes the keyboard. Otherwise the field of a covered screen would keep the focus, and the shopper would type into it
 * without seeing it.
 */
export const closeKeyboard = (): void => Keyboard.dismiss();

/** Props for a covered view. They block touches and the screen reader. */
export const unreachableProps: object = {
  accessibilityElementsHidden: true,
  importantForAccessibility: 'no-hide-descendants',
  pointerEvents: 'none',
};

/** Hides a screen but keeps its layout, because lists would otherwise lose their scroll position. */
export const hiddenStyle: object = { opacity: 0 };

/** Cuts off a screen at the edges while it slides in or out. */
export const clippedStyle: object = { overflow: 'hidden' };

export const frameId = ({ key }: Screen) => `screen-${key}`;

let orientation: string | undefined;
/** The keys of all screens that have been in front. */
const seenKeys = new Set<number>();

/**
 * Says the title of a popup that has opened. Other screens have a header, which moves the screen reader to their title.
 */
function announcePopup({ key, options }: Screen): void {
  if (seenKeys.has(key)) return;
  seenKeys.add(key);
  const title = options.topBar?.title?.text;
  if (title && options.modalPresentationStyle === 'overCurrentContext' && isTranslucent(options)) announce(title);
}

/**
 * Locks the orientation that the front screen needs. By default, a screen stays upright. If the screen is a new popup,
 * screen readers say its title.
 */
export function adaptToFrontScreen(front: Screen): void {
  announcePopup(front);
  const requested = [front.options.layout?.orientation ?? 'portrait'].flat().join();
  if (requested === orientation) return;
  orientation = requested;
  const locks: Record<string, OrientationLock> = {
    portrait: OrientationLock.PORTRAIT_UP,
    landscape: OrientationLock.LANDSCAPE,
  };
  // Some tablets cannot lock the orientation, so the error is ignored.
  lockAsync(locks[requested] ?? OrientationLock.DEFAULT).catch(() => {});
}
