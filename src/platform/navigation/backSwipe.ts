import { PanResponder } from 'react-native';

/** A swipe that begins within this distance of the left edge goes back, as in other apps on iPhones. */
const edgeWidth = 20;

/**
 * A scroll view begins to scroll when the finger has moved 10 points, and then keeps the touch. So a swipe over a row of
 * pictures must be recognised earlier.
 */
const minDistance = 8;

/**
 * Returns props for the view around all screens. They call `goBack` after a swipe from the left edge. Taps and vertical
 * scrolling that begin at the edge still reach the screen, because only a clearly horizontal movement counts.
 */
export function createBackSwipe(canGoBack: () => boolean, goBack: () => void) {
  let startX = 0;
  return PanResponder.create({
    onMoveShouldSetPanResponderCapture(_, { dx, dy, moveX, numberActiveTouches }) {
      startX = moveX - dx;
      return (
        startX < edgeWidth && dx > minDistance && dx > 2 * Math.abs(dy) && numberActiveTouches === 1 && canGoBack()
      );
    },
    // A finger that moves back to the edge before it is lifted cancels the swipe.
    onPanResponderRelease(_, { moveX }) {
      if (moveX - startX > 50) goBack();
    },
  }).panHandlers;
}
