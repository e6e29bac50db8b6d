import { device } from '@/platform/device';
import {
  Animated,
  createLatestHandlers,
  type GestureResponderEvent,
  measureFingers,
  PanResponder,
  type PanResponderGestureState,
} from '@/platform/ui';

/**
 * Creates touch handlers that call `onSpread` when two fingers move apart on the gallery, once per gesture. Gestures
 * with one finger still scroll the carousel.
 */
export function createFingerSpreadDetector() {
  const relay = createLatestHandlers<{ onSpread: () => void }>();
  let first: number | undefined;
  let isOver = false;
  const hasTwo = (event: GestureResponderEvent) => measureFingers(event).fingers === 2;
  const { panHandlers } = PanResponder.create({
    onStartShouldSetPanResponderCapture: hasTwo,
    onMoveShouldSetPanResponderCapture: hasTwo,
    onPanResponderTerminationRequest: () => false,
    onShouldBlockNativeResponder: () => true,
    onPanResponderGrant: () => {
      first = undefined;
      isOver = false;
    },
    onPanResponderMove: (event) => {
      const { distance, fingers } = measureFingers(event);
      if (fingers < 2 || isOver) return;
      first ??= distance;
      if (distance <= first + 5) return;
      isOver = true;
      relay.get().onSpread?.();
    },
  });
  return { panHandlers, set: relay.set };
}

export type ZoomHandlers = {
  onItemMoveOutX?: (dx: number) => void;
  onItemMoveOutY?: (dy: number) => void;
  onMoveRelease?: (event: GestureResponderEvent, gesture: PanResponderGestureState, isHorizontal: boolean) => void;
  /** `growth` is how far the fingers have moved apart, in pixels. It is negative if they have moved together. */
  onZoomRelease?: (growth: number) => void;
};

/**
 * The smallest scale of a picture. Without this limit, the scale could become negative, which would mirror the picture.
 */
const minScale = 0.1;

/**
 * Creates gesture handlers that scale a picture with two fingers, and reset it when the fingers lift. Drags with one
 * finger are passed to the caller's handlers.
 */
export function createPinchZoom() {
  const relay = createLatestHandlers<ZoomHandlers>();
  const { width } = device.window();
  const scale = new Animated.Value(1);
  const offset = new Animated.ValueXY();
  let first: number | undefined;
  let growth = 0;
  let isHorizontal: boolean | undefined;

  function release(event: GestureResponderEvent, gesture: PanResponderGestureState) {
    if (first === undefined) {
      relay.get().onMoveRelease?.(event, gesture, isHorizontal ?? false);
      return;
    }
    Animated.parallel([
      Animated.spring(scale, { toValue: 1, useNativeDriver: false }),
      Animated.spring(offset, { toValue: { x: 0, y: 0 }, useNativeDriver: false }),
    ]).start();
    relay.get().onZoomRelease?.(growth);
  }

  const { panHandlers } = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onMoveShouldSetPanResponder: () => true,
    onPanResponderTerminationRequest: () => false,
    onShouldBlockNativeResponder: () => true,
    onPanResponderGrant: () => {
      first = undefined;
      growth = 0;
      isHorizontal = undefined;
    },
    onPanResponderMove: (event, { dx, dy }) => {
      const { distance, fingers } = measureFingers(event);
      if (fingers === 2) {
        first ??= distance;
        growth = distance - first;
        const grown = Math.max(minScale, 1 + growth / width);
        scale.setValue(grown);
        offset.setValue({ x: dx / grown, y: dy / grown });
      } else if (first === undefined) {
        isHorizontal ??= Math.abs(dx) >= Math.abs(dy);
        if (isHorizontal) relay.get().onItemMoveOutX?.(dx);
        else relay.get().onItemMoveOutY?.(dy);
      }
    },
    onPanResponderRelease: release,
    onPanResponderTerminate: release,
  });
  return { panHandlers, set: relay.set, transform: [{ scale }, ...offset.getTranslateTransform()] };
}
