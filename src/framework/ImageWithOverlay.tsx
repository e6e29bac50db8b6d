import type { ReactNode } from 'react';
import { FadeInImage, type ImageProps, type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';

const place = (justifyContent: ViewStyle['justifyContent'], alignItems: ViewStyle['alignItems']) => ({
  justifyContent,
  alignItems,
});
const places = {
  topLeft: place('flex-start', 'flex-start'),
  topCenter: place('flex-start', 'center'),
  topRight: place('flex-start', 'flex-end'),
  centerLeft: place('center', 'flex-start'),
  center: place('center', 'center'),
  centerRight: place('center', 'flex-end'),
  bottomLeft: place('flex-end', 'flex-start'),
  bottomCenter: place('flex-end', 'center'),
  bottomRight: place('flex-end', 'flex-end'),
};

type Props = {
  imageProps?: ImageProps;
  overlay?: ReactNode;
  overlayPosition?: keyof typeof places;
  style?: StyleProp<ViewStyle>;
};

export const ImageWithOverlay = ({ imageProps, overlay, overlayPosition = 'bottomLeft', style }: Props) => (
  <View style={style}>
    <FadeInImage {...imageProps} />
    {overlay && <View style={[StyleSheet.absoluteFill, places[overlayPosition]]}>{overlay}</View>}
  </View>
);
