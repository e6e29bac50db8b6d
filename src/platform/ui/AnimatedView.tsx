import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, Easing, type ViewProps } from 'react-native';
import { device, isMotionReduced } from '@/platform/device';

/**
 * The values during each animation. `rise` is how far the view is below its normal position, as a multiple of its
 * height.
 */
const animationValues = {
  flash: { opacity: [1, 0, 1, 0, 1], rise: [0, 0] },
  fadeInUp: { opacity: [0, 1], rise: [1, 0] },
  fadeOutDown: { opacity: [1, 0], rise: [0, 1] },
  slideInUp: { opacity: [1, 1], rise: [1, 0] },
  slideOutDown: { opacity: [1, 1], rise: [0, 1] },
};

export type AnimationPreset = {
  animation: keyof typeof animationValues;
  duration: number;
  easing?: 'linear' | 'ease';
  iterationCount?: number | 'infinite';
};

/** Props for an `AnimatedView`, used as in `<AnimatedView {...animations.flash} />`. */
export const animations = {
  flash: { animation: 'flash', duration: 4000, easing: 'linear', iterationCount: 'infinite' },
  fadeInUp: { animation: 'fadeInUp', duration: 300 },
  fadeOutDown: { animation: 'fadeOutDown', duration: 300 },
  slideInUp: { animation: 'slideInUp', duration: 300 },
  slideOutDown: { animation: 'slideOutDown', duration: 300 },
} satisfies Record<string, AnimationPreset>;

type Props = Omit<ViewProps, 'onLayout'> &
  Partial<AnimationPreset> & {
    /** Called when an animation has ended, unless another one has replaced it. */
    onAnimationEnd?: () => void;
  };

export function AnimatedView({
  animation,
  duration = 1000,
  easing = 'ease',
  iterationCount = 1,
  onAnimationEnd,
  style,
  ...props
}: Props) {
  const [run, setRun] = useState(() => ({ animation, progress: new Animated.Value(0) }));
  // Each animation gets a new `progress`, which starts at 0. With the old one, which is at 1, a sheet that is about to
  // slide out would disappear for a moment.
  if (run.animation !== animation) setRun({ animation, progress: new Animated.Value(0) });
  const { progress } = run;
  // The distance by which the view moves. At first it is the height of the window, until the height of the view is
  // measured.
  const [height, setHeight] = useState(() => device.window().height);
  const ended = useEffectEvent(() => onAnimationEnd?.());
  useEffect(() => {
    if (!animation) return;
    if (isMotionReduced()) {
      progress.setValue(1);
      const timer = iterationCount === 'infinite' ? undefined : setTimeout(ended);
      return () => clearTimeout(timer);
    }
    progress.setValue(0);
    const once = Animated.timing(progress, {
      toValue: 1,
      duration,
      easing: Easing[easing],
      useNativeDriver: true,
      // In browsers, lists draw more rows only while no interaction is running, so an endless animation must not count
      // as one.
      isInteraction: false,
    });
    const runs =
      iterationCount === 1
        ? once
        : Animated.loop(once, { iterations: iterationCount === 'infinite' ? -1 : iterationCount });
    let isReplaced = false;
    runs.start(() => {
      if (!isReplaced) ended();
    });
    return () => {
      isReplaced = true;
      runs.stop();
    };
  }, [progress, animation, duration, easing, iterationCount]);

  const { opacity, rise } = animationValues[animation ?? 'flash'];
  const along = (values: number[]) =>
    progress.interpolate({ inputRange: values.map((_, at) => at / (values.length - 1)), outputRange: values });
  return (
    <Animated.View
      {...props}
      onLayout={rise[0] === rise[1] ? undefined : ({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      style={[
        style,
        animation && {
          opacity: along(opacity),
          // Moves by points, because native animations do not support percentages of a view's size.
          transform: [{ translateY: along(rise.map((part) => part * height)) }],
        },
      ]}
    />
  );
}
