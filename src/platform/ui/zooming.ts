import type { GestureResponderEvent } from 'react-native';

export type Point = { x: number; y: number };
/** How much the picture is enlarged around its centre, and how far that centre has moved. */
export type Zoom = { scale: number } & Point;
export type Limits = { min: number; max: number; width: number; height: number };

const clamp = (low: number, value: number, high: number) => Math.min(high, Math.max(low, value));

/** Limits the zoom, so that there is never a gap between the picture and the edge of the view. */
export function limitZoom({ scale, x, y }: Zoom, { min, max, width, height }: Limits): Zoom {
  const allowed = clamp(min, scale, max);
  const [roomX, roomY] = [width, height].map((size) => Math.max(0, (size * (allowed - 1)) / 2)) as [number, number];
  return { scale: allowed, x: clamp(-roomX, x, roomX), y: clamp(-roomY, y, roomY) };
}

/**
 * Changes the scale and moves the point at `from` to `to`, so that the picture follows two fingers. Both points are
 * relative to the centre of the view.
 */
export function zoomWithFingers(zoom: Zoom, scale: number, from: Point, to: Point, limits: Limits): Zoom {
  const allowed = clamp(limits.min, scale, limits.max);
  const ratio = allowed / zoom.scale;
  return limitZoom(
    { scale: allowed, x: to.x - (from.x - zoom.x) * ratio, y: to.y - (from.y - zoom.y) * ratio },
    limits,
  );
}

/**
 * Returns the centre of the fingers on the page and the distance between the first two. A mouse counts as one finger.
 */
export function measureFingers({ nativeEvent }: Pick<GestureResponderEvent, 'nativeEvent'>) {
  const touches = nativeEvent.touches.length ? nativeEvent.touches : [nativeEvent];
  const [first = nativeEvent, second = first] = touches;
  return {
    centre: { x: (first.pageX + second.pageX) / 2, y: (first.pageY + second.pageY) / 2 },
    distance: Math.hypot(first.pageX - second.pageX, first.pageY - second.pageY),
    fingers: Math.min(touches.length, 2),
  };
}
