import { Animated, Easing, Platform } from 'react-native';
import { device, isMotionReduced } from '@/platform/device';
import type { Motion } from './view';

const duration = 260;

/** False in unit tests, which run in Node and skip the transitions. */
const hasTransitions = !globalThis.process?.versions?.node;

/** Goes from 0 to 1 while a screen or a modal opens or closes. */
const progress = new Animated.Value(1);

/**
 * Moves the screen to the start position of its transition. Returns the transition, or undefined if there is none, for
 * example because the shopper has chosen reduced motion.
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
  // Waits with a timer and not for the animation, because browsers stop animations while the page is in the background.
  return new Promise((resolve) => setTimeout(resolve, duration));
}

// The transitions below move screens by points, because native animations do not support percentages of a view's size.
const interpolate = (from: number, to: number) => progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] });

const slides = {
  push: () => ({ translateX: interpolate(device.window().width, 0) }),
  pop: () => ({ translateX: interpolate(0, device.window().width) }),
  showModal: () => ({ translateY: interpolate(device.window().height, 0) }),
  dismissModal: () => ({ translateY: interpolate(0, device.window().height) }),
};

const fadeInStyle = { opacity: progress };
const fadeOutStyle = { opacity: interpolate(1, 0) };

export function getMotionStyle(motion: Motion | undefined, key: number) {
  if (motion?.key !== key) return;
  if (!motion.fades) return { transform: [slides[motion.kind]()] };
  return motion.kind === 'push' || motion.kind === 'showModal' ? fadeInStyle : fadeOutStyle;
}
