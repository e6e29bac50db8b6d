import { type RefObject, useState } from 'react';
import { isMotionReduced } from '@/platform/device';
import { Animated, Easing, type LayoutRectangle, type ViewInstance } from '@/platform/ui';
import type { MultiCarouselHandle } from '../carousel/MultiCarousel';
import {
  type Drag,
  type GalleryGeometry,
  getBackgroundOpacity,
  getDragAction,
  getDraggedOffset,
  getOffsetOfPicture,
  getOpeningOffset,
} from './geometry';

const easing = Easing.bezier(0.2833, 0.99, 0.31833, 0.99);
const closingDuration = 250;

type Settings = {
  geometry: GalleryGeometry;
  /** The index of the picture that the carousel shows. */
  currentIndex: number;
  getView: (index: number) => ViewInstance | null | undefined;
  carousel: RefObject<MultiCarouselHandle | null>;
};

/**
 * The state and the animations of a gallery's zoom view. The view grows out of the picture in the carousel, and shrinks
 * back into it.
 */
export function useZoom({ geometry, currentIndex, getView, carousel }: Settings) {
  const [phase, setPhase] = useState<'closed' | 'opening' | 'open' | 'closing'>('closed');
  const [zoomIndex, setZoomIndex] = useState(0);
  const [frame, setFrame] = useState<LayoutRectangle>();
  const [{ level, size, position }] = useState(() => ({
    level: new Animated.Value(0),
    size: new Animated.Value(0),
    position: new Animated.ValueXY(),
  }));

  const { window, imageSize, count } = geometry;
  const moveTo = (index: number) =>
    Animated.parallel([
      Animated.timing(level, { toValue: 1, easing, useNativeDriver: false }),
      Animated.timing(position, { toValue: getOffsetOfPicture(geometry, index), easing, useNativeDriver: false }),
    ]).start();

  const openFrom = (frame: LayoutRectangle) => {
    setFrame(frame);
    setZoomIndex(currentIndex);
    setPhase('opening');
    level.setValue(0);
    size.setValue(imageSize);
    position.setValue(getOpeningOffset(geometry, currentIndex, frame));
    const grow = { useNativeDriver: false, ...(isMotionReduced() && { speed: 1000, bounciness: 0 }) };
    Animated.parallel(
      [
        Animated.spring(level, { toValue: 1, ...grow }),
        Animated.spring(size, { toValue: window.width, ...grow }),
        Animated.spring(position, { toValue: getOffsetOfPicture(geometry, currentIndex), ...grow }),
      ],
      // If a finger touches the picture while it opens, only the movement stops, and the picture still grows to full
      // size.
      { stopTogether: false },
    ).start(() => setPhase((now) => (now === 'opening' ? 'open' : now)));
  };
  const openZoom = () => {
    if (phase !== 'closed') return;
    getView(currentIndex)?.measureInWindow((x, y, width, height) => openFrom({ x, y, width, height }));
  };

  const closeZoom = () => {
    if (!frame || phase === 'closed' || phase === 'closing') return;
    setPhase('closing');
    const shrink = { duration: isMotionReduced() ? 0 : closingDuration, useNativeDriver: false };
    Animated.parallel([
      Animated.timing(level, { toValue: 0, easing, ...shrink }),
      Animated.timing(size, { toValue: imageSize, ...shrink }),
      Animated.timing(position, { toValue: getOpeningOffset(geometry, currentIndex, frame), ...shrink }),
    ]).start(() => setPhase('closed'));
  };

  const goToZoom = (index: number) => {
    setZoomIndex(index);
    moveTo(index);
  };
  const goToZoomNext = () => {
    carousel.current?.goToNext({ animated: false });
    goToZoom(Math.min(zoomIndex + 1, count - 1));
  };
  const goToZoomPrev = () => {
    carousel.current?.goToPrev({ animated: false });
    goToZoom(Math.max(zoomIndex - 1, 0));
  };
  const goToZoomOrigin = () => moveTo(zoomIndex);

  /**
   * Moves the picture. A drag also ends the opening phase early, because the neighbouring pictures are hidden during
   * this phase.
   */
  const drag = (offset: { x: number; y: number }) => {
    if (phase === 'closing') return;
    if (phase === 'opening') setPhase('open');
    position.setValue(offset);
  };

  return {
    isShown: phase !== 'closed',
    isOpeningZoom: phase === 'opening' || phase === 'closing',
    zoomIndex,
    opacityStyle: { opacity: level },
    sizeStyle: {
      transform: [...position.getTranslateTransform(), { scale: Animated.divide(size, window.width) }],
    },
    openZoom,
    closeZoom,
    goToZoomNext,
    goToZoomPrev,
    goToZoomOrigin,
    handleThumbPress: (index: number) => carousel.current?.goTo(index),
    handleItemMoveOutX: (dx: number) => drag({ x: getDraggedOffset(geometry, zoomIndex, dx), y: 0 }),
    handleItemMoveOutY: (dy: number) => {
      drag({ x: getOffsetOfPicture(geometry, zoomIndex).x, y: dy });
      if (phase !== 'closing') level.setValue(getBackgroundOpacity(geometry, dy));
    },
    handleMoveRelease: (_: unknown, gesture: Drag, isHorizontal: boolean) => {
      if (phase === 'closing') return;
      const actions = { previous: goToZoomPrev, next: goToZoomNext, close: closeZoom, rest: goToZoomOrigin };
      actions[getDragAction(gesture, isHorizontal)]();
    },
    handleZoomRelease: (growth: number) => {
      if (growth < -50) closeZoom();
    },
  };
}
