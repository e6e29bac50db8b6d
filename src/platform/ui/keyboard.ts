import { Keyboard } from 'react-native';
import type { Sub } from '@/platform/events';
import type { KeyboardChange, KeyboardEventName } from './keyboardEvents';

export type { KeyboardChange } from './keyboardEvents';

export const keyboard = {
  on: (name: KeyboardEventName, handler: (event: KeyboardChange) => void): Sub => Keyboard.addListener(name, handler),
  dismiss: (): void => Keyboard.dismiss(),
  /** 0 while it is closed. */
  height: (): number => Keyboard.metrics()?.height ?? 0,
};
