import type { GestureResponderEvent } from 'react-native';

/** Two taps count as a double tap if they are closer than this, in milliseconds and points. */
const doubleTap = { time: 500, distance: 30 };

/**
 * Milliseconds after a button has appeared in which a tap in the same place as the last one is ignored. People who keep
 * tapping while they wait tap about once a second, so they could hit the new button before they have read it.
 */
const readingTime = 1000;

let lastTap = { x: 0, y: 0, at: Number.NEGATIVE_INFINITY };

/**
 * Returns true if a press is probably a repeated tap and not meant for this control. The first tap may have opened
 * something new under the finger, such as the next step of a popup, which the shopper has not read yet. `appearedAt` is
 * the time when the control appeared. Pass it where people keep tapping while they wait. Presses by keys and screen
 * readers have no position and never count as repeated.
 */
export function isRepeatedTap(event?: GestureResponderEvent, appearedAt = Number.NEGATIVE_INFINITY): boolean {
  const { pageX: x = 0, pageY: y = 0 } = event?.nativeEvent ?? {};
  if (!x && !y) return false;
  const { x: lastX, y: lastY, at: lastAt } = lastTap;
  const at = performance.now();
  lastTap = { x, y, at };
  const isEarly = at - lastAt < doubleTap.time || at - appearedAt < readingTime;
  return isEarly && Math.hypot(x - lastX, y - lastY) < doubleTap.distance;
}
