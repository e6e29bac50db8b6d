import type { ReactNode } from 'react';
import { FadeInImage, type ImageProps, type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';

const createPlaceStyle = (justifyContent: ViewStyle['justifyContent'], alignItems: ViewStyle['alignItems']) => ({
  justifyContent,
  alignItems,
});
const placeStyles = {
  topLeft: createPlaceStyle('flex-start', 'flex-start'),
  topCenter: createPlaceStyle('flex-start', 'center'),
  topRight: createPlaceStyle('flex-start', 'flex-end'),
  centerLeft: createPlaceStyle('center', 'flex-start'),
  center: createPlaceStyle('center', 'center'),
  centerRight: createPlaceStyle('center', 'flex-end'),
  bottomLeft: createPlaceStyle('flex-end', 'flex-start'),
  bottomCenter: createPlaceStyle('flex-end', 'center'),
  bottomRight: createPlaceStyle('flex-end', 'flex-end'),
};

type Props = {
  imageProps?: ImageProps;
  overlay?: ReactNode;
  overlayPosition?: keyof typeof placeStyles;
  style?: StyleProp<ViewStyle>;
};

export const ImageWithOverlay = ({ imageProps, overlay, overlayPosition = 'bottomLeft', style }: Props) => (
  <View style={style}>
    <FadeInImage {...imageProps} />
    {overlay && <View style={[StyleSheet.absoluteFill, placeStyles[overlayPosition]]}>{overlay}</View>}
  </View>
);
