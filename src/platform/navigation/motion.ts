import { Animated, Easing, Platform } from 'react-native';
import { isMotionReduced } from '@/platform/device';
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

const way = (from: string, to: string) => progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
const [comes, goes] = [way('100%', '0%'), way('0%', '100%')];

const styles = {
  push: { transform: [{ translateX: comes }] },
  pop: { transform: [{ translateX: goes }] },
  showModal: { transform: [{ translateY: comes }] },
  dismissModal: { transform: [{ translateY: goes }] },
};

const fadesIn = { opacity: progress };
const fadesOut = { opacity: progress.interpolate({ inputRange: [0, 1], outputRange: [1, 0] }) };

export function motionStyle(motion: Motion | undefined, key: number) {
  if (motion?.key !== key) return;
  if (!motion.fades) return styles[motion.kind];
  return motion.kind === 'push' || motion.kind === 'showModal' ? fadesIn : fadesOut;
}
