import { createElement, type ReactNode, useState } from 'react';
import { helpers, palette } from '@/design/theme';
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
  /** An address, or a picture of the app. */
  backgroundImage?: string | ImageSourcePropType;
  /** An address. */
  backgroundVideo?: string;
  children?: ReactNode;
};

/** Loaded with the first film that is drawn: few screens have one. */
const loadVideo = () => (require('@/platform/video') as typeof import('@/platform/video')).Video;

/** What nearly every screen stands in. */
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

export const ScreenWrapperStyles = StyleSheet.create({
  container: { flex: 1, backgroundColor: palette.white },
  spinner: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  containerFullScreenAndroid: { paddingTop: helpers.androidStatusBarHeight },
  backgroundImage: { position: 'absolute', top: 0, width: '100%', height: '100%' },
});
