import { type ComponentType, createElement, type ReactNode, useState } from 'react';
import { helpers, palette } from '@/design/theme';
import type { ScreenProps } from '@/platform/navigation';
import {
  ActivityIndicator,
  Image,
  type ImageSourcePropType,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from '@/platform/ui';

type Props = {
  style?: StyleProp<ViewStyle>;
  /** A URL, or an image resource of the app. */
  backgroundImage?: string | ImageSourcePropType;
  /** A URL. */
  backgroundVideo?: string;
  children?: ReactNode;
};

/** Loads the video module only if a screen has a background video, because few screens do. */
const loadVideo = () => (require('@/platform/video') as typeof import('@/platform/video')).Video;

/** The container of nearly every screen. */
export function ScreenWrapper({ style, backgroundImage, backgroundVideo, children }: Props) {
  const [isLoading, setIsLoading] = useState(true);
  return (
    <View style={[ScreenWrapperStyles.container, style]}>
      {backgroundImage && isLoading && (
        <ActivityIndicator size="large" color={palette.mediumShadeGrey} style={ScreenWrapperStyles.spinner} />
      )}
      {backgroundImage && (
        <Image
          source={typeof backgroundImage === 'string' ? { uri: backgroundImage } : backgroundImage}
          style={ScreenWrapperStyles.backgroundImage}
          resizeMode="cover"
          accessible={false}
          accessibilityIgnoresInvertColors
          onLoadEnd={() => setIsLoading(false)}
        />
      )}
      {backgroundVideo &&
        createElement(loadVideo(), {
          source: { uri: backgroundVideo },
          style: ScreenWrapperStyles.backgroundImage,
          resizeMode: 'cover',
          repeat: true,
          muted: true,
        })}
      {children}
    </View>
  );
}

/** Returns a screen that shows only this content in a `ScreenWrapper`. */
export const withScreenWrapper =
  <Props extends object>(Content: ComponentType<Props>) =>
  (props: Props & ScreenProps) => (
    <ScreenWrapper>
      <Content {...props} />
    </ScreenWrapper>
  );

export const ScreenWrapperStyles = StyleSheet.create({
  container: { flex: 1, backgroundColor: palette.white },
  spinner: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  containerFullScreenAndroid: { paddingTop: helpers.androidStatusBarHeight },
  backgroundImage: { position: 'absolute', top: 0, width: '100%', height: '100%' },
});
