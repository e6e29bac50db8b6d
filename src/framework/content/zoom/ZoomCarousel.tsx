import { type ReactNode, type Ref, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { translationKeys, useTr } from '@/i18n';
import { device } from '@/platform/device';
import {
  Animated,
  Image,
  Modal,
  ScrollView,
  type StyleProp,
  StyleSheet,
  TouchableOpacity,
  View,
  type ViewInstance,
  type ViewStyle,
} from '@/platform/ui';
import { pictures } from '../../pictures';
import { MultiCarousel, type MultiCarouselHandle, type MultiCarouselProps } from '../carousel/MultiCarousel';
import { PageIndicator } from '../carousel/PageIndicator';
import { getGalleryGeometry } from './geometry';
import { createFingerSpreadDetector } from './gestures';
import { useZoom } from './useZoom';
import { type ZoomImage, ZoomImages } from './ZoomImages';

/** The view of each picture in the carousel, by index. The zoom animation starts at the position of this view. */
type PictureViews = (ViewInstance | null)[];

export type ZoomCarouselHandle = {
  openZoom(): void;
  closeZoom(): void;
  goToZoomNext(): void;
  goToZoomPrev(): void;
  goToZoomOrigin(): void;
  handleThumbPress(index: number): void;
};

type PassedCarouselProps = Pick<
  MultiCarouselProps<ZoomImage>,
  | 'showArrow'
  | 'centerMode'
  | 'renderPageIndicator'
  | 'pageIndicatorStyle'
  | 'dotStyle'
  | 'dotActiveStyle'
  | 'contentContainerStyle'
  | 'nextArrowOnBlur'
>;

type Props = PassedCarouselProps & {
  ref?: Ref<ZoomCarouselHandle>;
  images?: readonly ZoomImage[];
  /** How much of the next picture is visible beside the current one, in pixels. */
  peekSize?: number;
  gapSize?: number;
  /** Makes the carousel as high as its container. */
  fillContainer?: boolean;
  hideZoomButton?: boolean;
  renderZoomButton?: (openZoom: () => void) => ReactNode;
  zoomButtonStyle?: StyleProp<ViewStyle>;
  /**
   * This function must store the view of the picture in `views[index]`, because the zoom animation starts at the
   * position of this view.
   */
  renderImage?: (
    image: ZoomImage,
    index: number,
    views: PictureViews,
    width: number,
    height: number,
    openZoom: () => void,
  ) => ReactNode;
  renderModalContent?: (closeZoom: () => void) => ReactNode;
  renderCloseButton?: (closeZoom: () => void) => ReactNode;
  closeButtonStyle?: StyleProp<ViewStyle>;
  pageIndicatorZoomStyle?: StyleProp<ViewStyle>;
  showThumbnails?: boolean;
  renderThumbnails?: (currentIndex: number, handleThumbPress: (index: number) => void) => ReactNode;
  thumbnailContainerStyle?: StyleProp<ViewStyle>;
  thumbnailStyle?: StyleProp<ViewStyle>;
};

const noImages: ZoomImage[] = [];

const getImageAddress = ({ src }: ZoomImage) =>
  typeof src === 'object' && !Array.isArray(src) && 'uri' in src && src.uri ? src.uri : src;

const itemUpdated: MultiCarouselProps<ZoomImage>['itemUpdated'] = (before, image, _index, fadeIn) => {
  if (image && (!before || getImageAddress(before) !== getImageAddress(image))) fadeIn();
};

/** Stays the same function, because the carousel fades in again if `renderItem` changes. */
const getPicture = ({ picture }: { picture: ReactNode }) => picture;

const createViewRef = (views: PictureViews, index: number) => (view: ViewInstance | null) => {
  views[index] = view;
};

/** A carousel of pictures. The zoom button, or spreading two fingers, opens the pictures in full screen. */
export function ZoomCarousel({
  ref,
  images = noImages,
  peekSize = 0,
  gapSize = 1,
  centerMode = false,
  ...props
}: Props) {
  const { fillContainer = false, renderImage, renderPageIndicator, dotStyle, dotActiveStyle } = props;
  const tr = useTr();
  const carousel = useRef<MultiCarouselHandle>(null);
  const [views] = useState<PictureViews>(() => []);
  const [window] = useState(device.window);
  const [currentIndex, setCurrentIndex] = useState(0);
  const [spread] = useState(createFingerSpreadDetector);
  const geometry = getGalleryGeometry({ window, count: images.length, peekSize, gapSize, centerMode });
  const { gap, imageSize } = geometry;
  const zoom = useZoom({ geometry, currentIndex, getView: (index) => views[index], carousel });
  const { openZoom, closeZoom, handleThumbPress } = zoom;

  useLayoutEffect(() => spread.set({ onSpread: openZoom }));
  useImperativeHandle(ref, () => ({
    openZoom,
    closeZoom,
    goToZoomNext: zoom.goToZoomNext,
    goToZoomPrev: zoom.goToZoomPrev,
    goToZoomOrigin: zoom.goToZoomOrigin,
    handleThumbPress,
  }));
  useEffect(() => {
    if (!Number.isInteger(gapSize)) console.error(`ZoomCarousel: gapSize must be an integer but got ${gapSize}`);
  }, [gapSize]);

  const full = fillContainer && styles.full;
  const { fullscreen, zoom: zoomText } = translationKeys.keel.zoomCarousel.actions;
  return (
    <View style={full}>
      <View {...spread.panHandlers} style={[pinchAreaStyle, full]}>
        <MultiCarousel
          ref={carousel}
          itemsPerPage={1}
          items={images.map((image, index) => ({
            ...image,
            picture: (
              <View style={[centerMode ? { paddingHorizontal: gap / 2 } : { paddingRight: gap }, full]}>
                {renderImage ? (
                  renderImage(image, index, views, imageSize, imageSize, openZoom)
                ) : (
                  <View ref={createViewRef(views, index)} collapsable={false} style={full}>
                    <Image
                      source={image.src}
                      resizeMode="contain"
                      style={{ width: imageSize, height: fillContainer ? '100%' : imageSize }}
                    />
                  </View>
                )}
              </View>
            ),
          }))}
          renderItem={getPicture}
          peekSize={centerMode ? peekSize + gap / 2 : peekSize}
          centerMode={centerMode}
          itemUpdated={itemUpdated}
          onSlideChange={({ nextIndex }) => setCurrentIndex(nextIndex)}
          showArrow={props.showArrow}
          renderPageIndicator={renderPageIndicator}
          pageIndicatorStyle={props.pageIndicatorStyle}
          dotStyle={dotStyle}
          dotActiveStyle={dotActiveStyle}
          contentContainerStyle={props.contentContainerStyle}
          nextArrowOnBlur={props.nextArrowOnBlur}
          style={full}
        />
        {!props.hideZoomButton && (
          <View style={[styles.zoomButton, props.zoomButtonStyle]}>
            {props.renderZoomButton ? (
              props.renderZoomButton(openZoom)
            ) : (
              <TouchableOpacity
                accessibilityLabel={tr.string(fullscreen.actionBtn)}
                accessibilityRole="button"
                hitSlop={10}
                onPress={openZoom}
                style={styles.dimmed}
              >
                <Image source={pictures.search} style={styles.magnifier} />
              </TouchableOpacity>
            )}
          </View>
        )}
      </View>
      {props.showThumbnails &&
        (props.renderThumbnails ? (
          props.renderThumbnails(currentIndex, handleThumbPress)
        ) : (
          <Thumbnails {...props} images={images} currentIndex={currentIndex} onPress={handleThumbPress} />
        ))}
      <Modal visible={zoom.isShown} transparent aria-label={tr.string(zoomText.actionBtn)} onRequestClose={closeZoom}>
        {props.renderModalContent ? (
          props.renderModalContent(closeZoom)
        ) : (
          <>
            <ZoomImages
              {...zoom}
              images={images}
              zoomContainerWidth={geometry.stripWidth}
              gapSizeScaled={geometry.scaledGap}
              currentZoomIndex={zoom.zoomIndex}
              showArrow={props.showArrow}
              renderCloseButton={props.renderCloseButton}
              closeButtonStyle={props.closeButtonStyle}
            />
            <Animated.View pointerEvents="box-none" style={[styles.dots, zoom.opacityStyle]}>
              {renderPageIndicator ? (
                renderPageIndicator(currentIndex, images.length)
              ) : (
                <PageIndicator
                  currentIndex={currentIndex}
                  itemsCount={images.length}
                  style={props.pageIndicatorZoomStyle}
                  dotStyle={dotStyle}
                  dotActiveStyle={dotActiveStyle}
                />
              )}
            </Animated.View>
          </>
        )}
      </Modal>
    </View>
  );
}

type ThumbnailsProps = Pick<Props, 'thumbnailContainerStyle' | 'thumbnailStyle'> & {
  images: readonly ZoomImage[];
  currentIndex: number;
  onPress: (index: number) => void;
};

function Thumbnails({ images, currentIndex, onPress, thumbnailContainerStyle, thumbnailStyle }: ThumbnailsProps) {
  const tr = useTr();
  const { focus } = translationKeys.keel.zoomCarousel.actions;
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} style={[styles.thumbnails, thumbnailContainerStyle]}>
      {images.map(({ src }, at) => (
        <TouchableOpacity
          // biome-ignore lint/suspicious/noArrayIndexKey: the pictures have no other id
          key={at}
          accessibilityLabel={tr.string(focus.actionBtn)}
          accessibilityRole="button"
          onPress={() => onPress(at)}
          style={[styles.thumbnail, at === currentIndex && styles.currentThumbnail, thumbnailStyle]}
        >
          <Image source={src} resizeMode="cover" style={styles.thumbnailImage} />
        </TouchableOpacity>
      ))}
    </ScrollView>
  );
}

/** The browser scrolls with one finger, and leaves gestures with two fingers to the app. */
const pinchAreaStyle = { touchAction: 'pan-x pan-y' } as ViewStyle;

const styles = StyleSheet.create({
  full: { height: '100%' },
  zoomButton: { position: 'absolute', right: 50, bottom: 30, zIndex: 1 },
  dimmed: { opacity: 0.5 },
  magnifier: { width: 25, height: 25 },
  dots: { position: 'absolute', bottom: 20, width: '100%' },
  thumbnails: { margin: 10, flexGrow: 0 },
  thumbnail: { width: 50, height: 50, marginRight: 10 },
  currentThumbnail: { borderWidth: 3, borderColor: 'red' },
  thumbnailImage: { width: '100%', height: '100%' },
});
