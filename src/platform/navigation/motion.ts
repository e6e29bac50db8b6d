import { Animated, Easing, Platform } from 'react-native';
import { device, isMotionReduced } from '@/platform/device';
import type { Motion } from './view';

const duration = 260;

/** Tests in Node wait for nothing that only a person would see. */
const isWatched = !globalThis.process?.versions?.node;

/** From 0 to 1 while a screen or a modal comes or goes. */
const progress = new Animated.Value(1);

/** Makes the moving part start from where it comes; nothing moves for people who asked for that. */
export function prepareMotion(motion: Motion | undefined): Motion | undefined {
  if (!motion || isMotionReduced() || !isWatched) return;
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
  // By the clock, since a page in the background draws no frames.
  return new Promise((resolve) => setTimeout(resolve, duration));
}

// In points: phones can't reckon with a part of a view's own size.
const way = (from: number, to: number) => progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] });

const slides = {
  push: () => ({ translateX: way(device.window().width, 0) }),
  pop: () => ({ translateX: way(0, device.window().width) }),
  showModal: () => ({ translateY: way(device.window().height, 0) }),
  dismissModal: () => ({ translateY: way(0, device.window().height) }),
};

const fadesIn = { opacity: progress };
const fadesOut = { opacity: way(1, 0) };

export function motionStyle(motion: Motion | undefined, key: number) {
  if (motion?.key !== key) return;
  if (!motion.fades) return { transform: [slides[motion.kind]()] };
  return motion.kind === 'push' || motion.kind === 'showModal' ? fadesIn : fadesOut;
}
