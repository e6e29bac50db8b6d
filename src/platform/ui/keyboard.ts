import { Keyboard, Platform } from 'react-native';
import type { Sub } from '@/platform/events';
import type { KeyboardPlace } from './keyboardPlace';

export const keyboard = {
  /** Tells where the keyboard opens; `undefined` when it closes. */
  follow(moved: (place: KeyboardPlace | undefined) => void): Sub {
    // iPhones tell before it moves, and what makes room for it moves along.
    const [shown, hidden] =
      Platform.OS === 'ios'
        ? (['keyboardWillShow', 'keyboardWillHide'] as const)
        : (['keyboardDidShow', 'keyboardDidHide'] as const);
    const subs = [
      Keyboard.addListener(shown, (event) => {
        Keyboard.scheduleLayoutAnimation(event);
        const { screenY, height } = event.endCoordinates;
        moved(height > 0 ? { top: screenY, height } : undefined);
      }),
      Keyboard.addListener(hidden, (event) => {
        Keyboard.scheduleLayoutAnimation(event);
        moved(undefined);
      }),
    ];
    return {
      remove() {
        for (const sub of subs) sub.remove();
      },
    };
  },
  dismiss: (): void => Keyboard.dismiss(),
};
