import { Dimensions, Keyboard, type KeyboardEvent, Platform } from 'react-native';
import type { Sub } from '@/platform/events';
import type { KeyboardPlace } from './keyboardPlace';

/** With keys of its own an iPhone leaves the keyboard below the screen, and may still tell of it. */
const isOnScreen = ({ screenY, height }: KeyboardEvent['endCoordinates']) =>
  height > 0 && (Platform.OS !== 'ios' || screenY < Dimensions.get('window').height);

export const keyboard = {
  /** Tells where the keyboard opens; `undefined` when it closes. */
  follow(moved: (place: KeyboardPlace | undefined) => void): Sub {
    // iPhones tell before it moves, and what makes room for it moves along.
    const [shown, hidden] =
      Platform.OS === 'ios'
        ? (['keyboardWillShow', 'keyboardWillHide'] as const)
        : (['keyboardDidShow', 'keyboardDidHide'] as const);
    const move = (event: KeyboardEvent, place?: KeyboardPlace) => {
      // The input tells of its focus just after that, and its bar has to move along, too.
      requestAnimationFrame(() => {
        Keyboard.scheduleLayoutAnimation(event);
        moved(place);
      });
    };
    const subs = [
      Keyboard.addListener(shown, (event) => {
        const { endCoordinates: end } = event;
        move(event, isOnScreen(end) ? { top: end.screenY, height: end.height } : undefined);
      }),
      Keyboard.addListener(hidden, (event) => move(event)),
    ];
    return {
      remove() {
        for (const sub of subs) sub.remove();
      },
    };
  },
  dismiss: (): void => Keyboard.dismiss(),
};

/** For what is pressed while somebody types. Phones leave the focus where it is. */
export const keepFocus: object = {};
