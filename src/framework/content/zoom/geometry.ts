import type { device } from '@/platform/device';
import type { LayoutRectangle } from '@/platform/ui';
import { isTurned } from '../carousel/paging';

type Layout = {
  window: ReturnType<typeof device.window>;
  count: number;
  peekSize: number;
  gapSize: number;
  centerMode: boolean;
};

/**
 * The sizes of a gallery. Its zoom view is a strip of pictures, each as wide as the window; drawn at the size of the
 * pictures in the carousel it covers them exactly.
 */
export function geometryOf({ window, count, peekSize, gapSize, centerMode }: Layout) {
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
    /** From one picture of the strip to the next. */
    step: window.width + scaledGap,
    stripWidth: window.width * count + scaledGap * (count - 1),
  };
}
export type Geometry = ReturnType<typeof geometryOf>;

type Offset = { x: number; y: number };

/** Where the strip stands while a picture fills the window. */
export const restOf = ({ step }: Geometry, index: number): Offset => ({ x: -index * step, y: 0 });

/** Where the shrunk strip puts a picture over its place in the carousel. It shrinks about its centre. */
export function startOf({ window, imageSize, itemWidth, stripWidth }: Geometry, index: number, frame: LayoutRectangle) {
  const shrink = stripWidth - (stripWidth * imageSize) / window.width;
  return {
    x: -index * itemWidth - shrink / 2 + frame.x,
    y: frame.y + (frame.height - window.height) / 2,
  };
}

/** Beyond the first and the last picture the strip follows the finger at a third of its speed. */
export function draggedX(geometry: Geometry, index: number, dx: number): number {
  const x = restOf(geometry, index).x + dx;
  const last = restOf(geometry, geometry.count - 1).x;
  if (x > 0) return x / 3;
  return x < last ? last + dx / 3 : x;
}

/** How much of the background is left while a picture is dragged away. */
export const levelAt = ({ window }: Geometry, dy: number) => Math.max(0, 1 - Math.abs(dy) / (window.height / 2));

export type Drag = { dx: number; dy: number; vx: number; vy: number };

/** What a drag leads to when the finger lifts. */
export function outcomeOf({ dx, dy, vx, vy }: Drag, isHorizontal: boolean): 'previous' | 'next' | 'close' | 'rest' {
  if (!isHorizontal) return Math.abs(dy) > 100 || vy > 0.5 ? 'close' : 'rest';
  if (isTurned(dx, vx)) return 'previous';
  return isTurned(-dx, -vx) ? 'next' : 'rest';
}
