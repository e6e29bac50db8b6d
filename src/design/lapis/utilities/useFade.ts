import { useState } from 'react';
import { Animated } from '@/platform/ui';

type Fade = { to?: { duration?: number; delay?: number } };

/** An opacity that starts at nothing, and what lets it come and go. */
export function useFade({ to: { duration = 300, delay = 0 } = {} }: Fade = {}) {
  const [opacity] = useState(() => new Animated.Value(0));
  const fadeTo = (toValue: number) =>
    Animated.timing(opacity, { toValue, duration, delay, useNativeDriver: true }).start();
  return { opacity, fadeIn: () => fadeTo(1), fadeOut: () => fadeTo(0) };
}
