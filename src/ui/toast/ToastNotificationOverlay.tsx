import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { navDismissOverlay } from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import type { ScreenProps } from '@/platform/navigation';
import { Animated, Pressable, StyleSheet, Text, useSafeAreaInsets } from '@/platform/ui';
import { standardHeaderHeight } from '@/ui/screen/headerStyles';
import type { ToastType } from './queue';

type Props = ScreenProps & {
  message: string;
  type: ToastType;
  isBackButtonFree?: boolean;
  onEnd: () => void;
  resetNotifications?: () => void;
};

const createFade = (opacity: Animated.Value, toValue: number, delay: number) =>
  Animated.timing(opacity, { toValue, delay, duration: 300, useNativeDriver: true });

/** A short message over the header. It disappears by itself, or when it is tapped. */
export function ToastNotificationOverlay({ componentId, message, type, isBackButtonFree, onEnd }: Props) {
  const { top } = useSafeAreaInsets();
  const [opacity] = useState(() => new Animated.Value(0));
  const isEnded = useRef(false);

  async function end() {
    if (isEnded.current) return;
    isEnded.current = true;
    opacity.stopAnimation();
    // The overlay may already have disappeared with its screen. The next toast must follow in any case.
    await navDismissOverlay(componentId).catch(() => {});
    onEnd();
  }

  const faded = useEffectEvent(end);
  useEffect(() => {
    const run = Animated.sequence([createFade(opacity, 1, 100), createFade(opacity, 0, 3500)]);
    run.start(({ finished }) => {
      if (finished) void faded();
    });
    return () => run.stop();
  }, [opacity]);

  const backgroundColor = type === 'neutral' ? palette.blue : palette.red;
  // Beside the back button, the message also leaves out the phone's status bar. Otherwise half of the bar would be
  // coloured.
  const place = isBackButtonFree
    ? { marginTop: top, marginLeft: 60, minHeight: standardHeaderHeight() - top }
    : { paddingTop: top, minHeight: standardHeaderHeight() };
  return (
    <Animated.View style={[styles.room, { opacity }]}>
      <Pressable style={[styles.band, place, { backgroundColor }]} onPress={end}>
        <Text role="alert" style={styles.message}>
          {message}
        </Text>
      </Pressable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  room: { pointerEvents: 'box-none' },
  band: { justifyContent: 'center' },
  message: { ...typography.meta, color: palette.white, marginHorizontal: 10, marginVertical: 4, textAlign: 'center' },
});
