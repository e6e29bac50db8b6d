import {
  Image,
  type ImageProps,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  View,
  type ViewProps,
} from '@/platform/ui';

type Props = ViewProps & { imageStyle?: StyleProp<ImageStyle>; imageProps: ImageProps };

/** A picture with content on top of it. */
export const PictureView = ({ children, imageStyle, imageProps, ...props }: Props) => (
  <View {...props}>
    <Image {...imageProps} style={[StyleSheet.absoluteFill as ImageStyle, styles.whole, imageStyle]} />
    {children}
  </View>
);

// Without these styles, a packaged picture would be drawn in its original size.
const styles = StyleSheet.create({ whole: { width: '100%', height: '100%' } });
