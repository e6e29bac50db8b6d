import type { ComponentProps, ReactNode } from 'react';
import { translationKeys, useTr } from '@/i18n';
import {
  Animated,
  Image,
  type ImageSourcePropType,
  type StyleProp,
  StyleSheet,
  TouchableOpacity,
  useWindowDimensions,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Arrow } from '../carousel/Arrow';
import type { ZoomHandlers } from './gestures';
import { ZoomCarouselItem } from './ZoomCarouselItem';

export type ZoomImage = {
  src: ImageSourcePropType;
  /** A larger version for the zoom view. */
  zoomSrc?: ImageSourcePropType;
};

type AnimatedStyle = ComponentProps<typeof Animated.View>['style'];
type Props = {
  images: readonly ZoomImage[];
  style?: StyleProp<ViewStyle>;
  opacityStyle?: AnimatedStyle;
  /** Moves and scales the strip of pictures. */
  sizeStyle?: AnimatedStyle;
  zoomContainerWidth: number;
  gapSizeScaled: number;
  currentZoomIndex: number;
  /** True while the zoom view opens or closes. During this time, only the current picture is visible. */
  isOpeningZoom?: boolean;
  showArrow?: boolean;
  renderCloseButton?: (closeZoom: () => void) => ReactNode;
  closeButtonStyle?: StyleProp<ViewStyle>;
  handleItemMoveOutX: ZoomHandlers['onItemMoveOutX'];
  handleItemMoveOutY: ZoomHandlers['onItemMoveOutY'];
  handleMoveRelease: ZoomHandlers['onMoveRelease'];
  handleZoomRelease: ZoomHandlers['onZoomRelease'];
  closeZoom: () => void;
  goToZoomNext: () => void;
  goToZoomPrev: () => void;
};

/** Shows the pictures side by side, each as wide as the screen. */
export function ZoomImages({ images, opacityStyle, currentZoomIndex, closeZoom, ...props }: Props) {
  const tr = useTr();
  const { width, height } = useWindowDimensions();
  const { close, prev, next } = translationKeys.keel.zoomCarousel.actions;
  const arrowPlace = { bottom: height / 2 - 15 };
  return (
    <View style={[styles.screen, props.style]}>
      <Animated.View style={[styles.background, opacityStyle]} />
      <Animated.View style={[styles.strip, { width: props.zoomContainerWidth }, props.sizeStyle]}>
        {images.map(({ src, zoomSrc }, at) => (
          <ZoomCarouselItem
            // biome-ignore lint/suspicious/noArrayIndexKey: the pictures have no other id
            key={at}
            onItemMoveOutX={props.handleItemMoveOutX}
            onItemMoveOutY={props.handleItemMoveOutY}
            onMoveRelease={props.handleMoveRelease}
            onZoomRelease={props.handleZoomRelease}
            style={{
              marginRight: at < images.length - 1 ? props.gapSizeScaled : 0,
              opacity: props.isOpeningZoom && at !== currentZoomIndex ? 0 : 1,
            }}
          >
            <Image source={zoomSrc ?? src} resizeMode="contain" style={{ width, height: width }} />
          </ZoomCarouselItem>
        ))}
      </Animated.View>
      <Animated.View style={[styles.close, opacityStyle, props.closeButtonStyle]}>
        {props.renderCloseButton ? (
          props.renderCloseButton(closeZoom)
        ) : (
          <TouchableOpacity
            accessibilityLabel={tr.string(close.actionBtn)}
            accessibilityRole="button"
            hitSlop={10}
            onPress={closeZoom}
            style={styles.cross}
          >
            <View style={[styles.bar, { transform: [{ rotate: '45deg' }] }]} />
            <View style={[styles.bar, { transform: [{ rotate: '135deg' }] }]} />
          </TouchableOpacity>
        )}
      </Animated.View>
      {props.showArrow && (
        <Animated.View pointerEvents="box-none" style={[StyleSheet.absoluteFill, opacityStyle]}>
          {currentZoomIndex > 0 && (
            <Arrow to="previous" label={tr.string(prev.actionBtn)} onPress={props.goToZoomPrev} style={arrowPlace} />
          )}
          {currentZoomIndex < images.length - 1 && (
            <Arrow to="next" label={tr.string(next.actionBtn)} onPress={props.goToZoomNext} style={arrowPlace} />
          )}
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { ...StyleSheet.absoluteFill, overflow: 'hidden', justifyContent: 'center' },
  background: { ...StyleSheet.absoluteFill, backgroundColor: 'white' },
  strip: { flexDirection: 'row' },
  close: { position: 'absolute', top: 30, left: 10 },
  cross: { width: 35, height: 35, paddingTop: 15 },
  bar: { position: 'absolute', top: 17, width: 35, height: 1, backgroundColor: '#555' },
});
