import type { ReactNode } from 'react';
import { FadeInImage, type ImageProps, type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';

const createOverlayPositionStyle = (
  justifyContent: ViewStyle['justifyContent'],
  alignItems: ViewStyle['alignItems'],
) => ({
  justifyContent,
  alignItems,
});
const overlayPositionStyles = {
  topLeft: createOverlayPositionStyle('flex-start', 'flex-start'),
  topCenter: createOverlayPositionStyle('flex-start', 'center'),
  topRight: createOverlayPositionStyle('flex-start', 'flex-end'),
  centerLeft: createOverlayPositionStyle('center', 'flex-start'),
  center: createOverlayPositionStyle('center', 'center'),
  centerRight: createOverlayPositionStyle('center', 'flex-end'),
  bottomLeft: createOverlayPositionStyle('flex-end', 'flex-start'),
  bottomCenter: createOverlayPositionStyle('flex-end', 'center'),
  bottomRight: createOverlayPositionStyle('flex-end', 'flex-end'),
};

type Props = {
  imageProps?: ImageProps;
  overlay?: ReactNode;
  overlayPosition?: keyof typeof overlayPositionStyles;
  style?: StyleProp<ViewStyle>;
};

export const ImageWithOverlay = ({ imageProps, overlay, overlayPosition = 'bottomLeft', style }: Props) => (
  <View style={style}>
    <FadeInImage {...imageProps} />
    {overlay && <View style={[StyleSheet.absoluteFill, overlayPositionStyles[overlayPosition]]}>{overlay}</View>}
  </View>
);
