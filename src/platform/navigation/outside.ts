import { lockAsync, OrientationLock } from 'expo-screen-orientation';
import { BackHandler, Keyboard } from 'react-native';
import type { Screen } from './state';

/** The phone's back key. Without it the phone would leave the app itself. */
export function watchBack(press: () => void): () => void {
  const sub = BackHandler.addEventListener('hardwareBackPress', () => {
    press();
    return true;
  });
  return () => sub.remove();
}

/** A screen that is covered keeps its field, and what is typed would go on landing there, unseen. */
export const leaveField = (): void => Keyboard.dismiss();

/** Neither a finger nor the screen reader gets there. */
export const outOfReach: object = {
  accessibilityElementsHidden: true,
  importantForAccessibility: 'no-hide-descendants',
  pointerEvents: 'none',
};

/** Hidden screens keep their layout, or lists would lose their place. */
export const hidden: object = { opacity: 0 };

/** Shows nothing of a screen that slides in or out. */
export const clipped: object = { overflow: 'hidden' };

export const frameId = ({ key }: Screen) => `screen-${key}`;

let orientation: string | undefined;

/** Turns the phone the way the front screen asks for. Its screen reader finds the screen by itself. */
export function followFront(front: Screen): void {
  const asked = [front.options.layout?.orientation ?? []].flat().join();
  if (asked === orientation) return;
  orientation = asked;
  const locks: Record<string, OrientationLock> = {
    portrait: OrientationLock.PORTRAIT_UP,
    landscape: OrientationLock.LANDSCAPE,
  };
  // Some tablets refuse.
  lockAsync(locks[asked] ?? OrientationLock.DEFAULT).catch(() => {});
}
