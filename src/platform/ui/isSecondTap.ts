import type { GestureResponderEvent } from 'react-native';

/** Taps closer than this, in milliseconds and points, are one double tap. */
const doubleTap = { time: 500, distance: 30 };

let last = { x: 0, y: 0, at: Number.NEGATIVE_INFINITY };

/**
 * Whether a press belongs to the one before it. What the first tap has brought under the finger meanwhile, such as the
 * next question of a popup, nobody has read yet. `since`: where it may have taken its time, and people tap on while they
 * wait, when the control has come. Keys and screen readers press without a place.
 */
export function isSecondTap(event?: GestureResponderEvent, since = 0): boolean {
  const { pageX: x = 0, pageY: y = 0 } = event?.nativeEvent ?? {};
  if (!x && !y) return false;
  const { x: lastX, y: lastY, at: lastAt } = last;
  last = { x, y, at: performance.now() };
  return last.at - Math.max(lastAt, since) < doubleTap.time && Math.hypot(x - lastX, y - lastY) < doubleTap.distance;
}
