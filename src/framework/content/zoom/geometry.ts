import type { device } from '@/platform/device';
import type { LayoutRectangle } from '@/platform/ui';
import { shouldTurnPage } from '../carousel/paging';

type GalleryLayout = {
  window: ReturnType<typeof device.window>;
  count: number;
  peekSize: number;
  gapSize: number;
  centerMode: boolean;
};

/**
 * Returns the sizes of the carousel and of its zoom view. The zoom view is a strip of pictures, each as wide as the
 * window. Scaled down to the carousel's size, the strip covers the carousel's pictures exactly.
 */
export function getGalleryGeometry({ window, count, peekSize, gapSize, centerMode }: GalleryLayout) {
  const gap = gapSize || 1;
  const itemWidth = window.width - (centerMode ? 2 * peekSize + gap : peekSize);
  const imageSize = itemWidth - gap;
  const scaledGap = (gap * window.width) / imageSize;
  return {
    window,
    count,
    gap,
    itemWidth,
    imageSize,
    scaledGap,
    /** The distance between the left edges of two neighbouring pictures in the strip. */
    step: window.width + scaledGap,
    stripWidth: window.width * count + scaledGap * (count - 1),
  };
}
export type GalleryGeometry = ReturnType<typeof getGalleryGeometry>;

type Offset = { x: number; y: number };

/** Returns the offset of the strip at which the picture at `index` fills the window. */
export const getOffsetOfPicture = ({ step }: GalleryGeometry, index: number): Offset => ({ x: -index * step, y: 0 });

/**
 * Returns the offset at which the scaled-down strip covers the picture in the carousel. Scaling keeps the strip's
 * centre in place, so its left edge moves to the right by half of `shrink`.
 */
export function getOpeningOffset(
  { window, imageSize, itemWidth, stripWidth }: GalleryGeometry,
  index: number,
  frame: LayoutRectangle,
) {
  const shrink = stripWidth - (stripWidth * imageSize) / window.width;
  return {
    x: -index * itemWidth - shrink / 2 + frame.x,
    y: frame.y + (frame.height - window.height) / 2,
  };
}

/**
 * Returns the strip's horizontal offset during a drag. Beyond the first and the last picture, the strip moves at a
 * third of the finger's speed.
 */
export function getDraggedOffset(geometry: GalleryGeometry, index: number, dx: number): number {
  const x = getOffsetOfPicture(geometry, index).x + dx;
  const last = getOffsetOfPicture(geometry, geometry.count - 1).x;
  if (x > 0) return x / 3;
  return x < last ? last + dx / 3 : x;
}

/** Returns the background's opacity while a picture is dragged up or down to close the view. */
export const getBackgroundOpacity = ({ window }: GalleryGeometry, dy: number) =>
  Math.max(0, 1 - Math.abs(dy) / (window.height / 2));

export type Drag = { dx: number; dy: number; vx: number; vy: number };

/** Returns the action for a finished drag. "rest" moves the picture back into place. */
export function getDragAction({ dx, dy, vx, vy }: Drag, isHorizontal: boolean): 'previous' | 'next' | 'close' | 'rest' {
  if (!isHorizontal) return Math.abs(dy) > 100 || vy > 0.5 ? 'close' : 'rest';
  if (shouldTurnPage(dx, vx)) return 'previous';
  return shouldTurnPage(-dx, -vx) ? 'next' : 'rest';
}
