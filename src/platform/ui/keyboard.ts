import { Dimensions, Keyboard, type KeyboardEvent, Platform } from 'react-native';
import type { Subscription } from '@/platform/events';
import type { KeyboardPlace } from './keyboardPlace';

/**
 * Returns true if the phone's own keyboard is visible. With an external keyboard, an iPhone may report its own keyboard
 * as open, although it is below the edge of the screen.
 */
const isOnScreen = ({ screenY, height }: KeyboardEvent['endCoordinates']) =>
  height > 0 && (Platform.OS !== 'ios' || screenY < Dimensions.get('window').height);

export const keyboard = {
  /** Calls `listener` with the place of the keyboard when it opens, and with `undefined` when it closes. */
  onMove(listener: (place: KeyboardPlace | undefined) => void): Subscription {
    // iPhones report the keyboard before it moves, so that the layout can move together with it.
    const [showEvent, hideEvent] =
      Platform.OS === 'ios'
        ? (['keyboardWillShow', 'keyboardWillHide'] as const)
        : (['keyboardDidShow', 'keyboardDidHide'] as const);
    const move = (event: KeyboardEvent, place?: KeyboardPlace) => {
      // Waits one frame, because the input gets its focus, and so its bar, just after this event. The bar must move
      // together with the keyboard.
      requestAnimationFrame(() => {
        Keyboard.scheduleLayoutAnimation(event);
        listener(place);
      });
    };
    const subs = [
      Keyboard.addListener(showEvent, (event) => {
        const { endCoordinates: end } = event;
        move(event, isOnScreen(end) ? { top: end.screenY, height: end.height } : undefined);
      }),
      Keyboard.addListener(hideEvent, (event) => move(event)),
    ];
    return {
      remove() {
        for (const sub of subs) sub.remove();
      },
    };
  },
  dismiss: (): void => Keyboard.dismiss(),
};

/** Props for buttons that must not take the focus away from an input. Phones need none. */
export const keepFocusProps: object = {};
