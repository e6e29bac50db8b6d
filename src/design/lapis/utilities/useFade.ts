import { useState } from 'react';
import { Animated } from '@/platform/ui';

type FadeOptions = { to?: { duration?: number; delay?: number } };

/** Returns an opacity that starts at 0, and functions that fade it in and out. */
export function useFade({ to: { duration = 300, delay = 0 } = {} }: FadeOptions = {}) {
  const [opacity] = useState(() => new Animated.Value(0));
  const fadeTo = (toValue: number) =>
    Animated.timing(opacity, { toValue, duration, delay, useNativeDriver: true }).start();
  return { opacity, fadeIn: () => fadeTo(1), fadeOut: () => fadeTo(0) };
}
