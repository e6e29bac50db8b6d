import { useEffect, useState } from 'react';
import { imgRes } from '@/design/resources/pictures';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Animated, Easing, SafeAreaView, StyleSheet, Text, View } from '@/platform/ui';
import { ScreenTheme, withScreenStyle } from '@/ui/screen';

const { Discover, Screens } = trKeys;

/** `fromRoot` is true if this is the root screen. It then has no header. */
type Props = { componentId: string; fromRoot?: boolean };

export function DiscoverLoadingView({ fromRoot = false }: Partial<Props>) {
  const tr = useTr();
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const once = Animated.timing(turn, { toValue: 1, duration: 1700, easing: Easing.linear, useNativeDriver: true });
    const turning = Animated.loop(once);
    turning.start();
    return () => turning.stop();
  }, [turn]);
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <View style={DiscoverLoadingViewStyles.page}>
      {!fromRoot && (
        <SafeAreaView style={DiscoverLoadingViewStyles.header}>
          <Text role="heading" style={DiscoverLoadingViewStyles.title}>
            {tr.string(Discover.DISCOVER)}
          </Text>
        </SafeAreaView>
      )}
      <Animated.Image source={imgRes.loading} style={{ transform: [{ rotate }] }} accessible={false} />
      <Text role="status" style={DiscoverLoadingViewStyles.message}>
        {tr.string(Discover.TAILORING_MESSAGE)}
      </Text>
    </View>
  );
}

/** Shown while the app starts, unless it starts almost at once. */
export const DiscoverLoadingViewScreen = withScreenStyle<Props>(DiscoverLoadingView, {
  theme: ScreenTheme.light,
  isFullScreen: true,
  accessibilityHeaderTitle: Screens.DiscoverLoadingViewScreen,
});

export const DiscoverLoadingViewStyles = StyleSheet.create({
  page: {
    ...StyleSheet.absoluteFill,
    zIndex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.blue,
  },
  header: { position: 'absolute', top: 0, width: '100%', alignItems: 'center' },
  title: { ...typography.header4, color: palette.white, padding: 20 },
  message: { ...typography.paragraph, marginTop: 24, color: palette.white, textAlign: 'center' },
});
