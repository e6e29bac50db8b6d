import { Animated, Easing, Platform } from 'react-native';
import { device, isMotionReduced } from '@/platform/device';
import type { Motion } from './view';

const duration = 260;

/** Unit tests skip the transitions. */
const hasTransitions = !globalThis.process?.versions?.node;

/** Goes from 0 to 1 while a screen or a modal opens or closes. */
const progress = new Animated.Value(1);

/**
 * Moves the screen to its start position. Returns nothing if there is no transition, for example because the person has
 * asked for less motion.
 */
export function prepareMotion(motion: Motion | undefined): Motion | undefined {
  if (!motion || isMotionReduced() || !hasTransitions) return;
  progress.setValue(0);
  return motion;
}

export function playMotion(): Promise<void> {
  Animated.timing(progress, {
    toValue: 1,
    duration,
    easing: Easing.out(Easing.cubic),
    useNativeDriver: Platform.OS !== 'web',
  }).start();
  // Uses a timer, because a page in the background draws no frames.
  return new Promise((resolve) => setTimeout(resolve, duration));
}

// In points, because phones cannot animate by a fraction of a view's own size.
const interpolate = (from: number, to: number) => progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] });

const slides = {
  push: () => ({ translateX: interpolate(device.window().width, 0) }),
  pop: () => ({ translateX: interpolate(0, device.window().width) }),
  showModal: () => ({ translateY: interpolate(device.window().height, 0) }),
  dismissModal: () => ({ translateY: interpolate(0, device.window().height) }),
};

const fadesIn = { opacity: progress };
const fadesOut = { opacity: interpolate(1, 0) };

export function motionStyle(motion: Motion | undefined, key: number) {
  if (motion?.key !== key) return;
  if (!motion.fades) return { transform: [slides[motion.kind]()] };
  return motion.kind === 'push' || motion.kind === 'showModal' ? fadesIn : fadesOut;
}
