import type { GestureResponderEvent } from 'react-native';

export type Point = { x: number; y: number };
/** How far the picture is enlarged about its centre, and how far that centre has been moved. */
export type Zoom = { scale: number } & Point;
export type Limits = { min: number; max: number; width: number; height: number };

const between = (low: number, value: number, high: number) => Math.min(high, Math.max(low, value));

/** The picture never leaves a gap at its own borders. */
export function bounded({ scale, x, y }: Zoom, { min, max, width, height }: Limits): Zoom {
  const allowed = between(min, scale, max);
  const [roomX, roomY] = [width, height].map((size) => Math.max(0, (size * (allowed - 1)) / 2)) as [number, number];
  return { scale: allowed, x: between(-roomX, x, roomX), y: between(-roomY, y, roomY) };
}

/**
 * Enlarges so that what lay under `from` lies under `to`, both seen from the centre of the view: two fingers keep hold
 * of the picture.
 */
export function zoomedAbout(zoom: Zoom, scale: number, from: Point, to: Point, limits: Limits): Zoom {
  const allowed = between(limits.min, scale, limits.max);
  const ratio = allowed / zoom.scale;
  return bounded({ scale: allowed, x: to.x - (from.x - zoom.x) * ratio, y: to.y - (from.y - zoom.y) * ratio }, limits);
}

/** Where the fingers are on the page, and how far the first two are apart. A mouse counts as one. */
export function fingersOf({ nativeEvent }: Pick<GestureResponderEvent, 'nativeEvent'>) {
  const touches = nativeEvent.touches.length ? nativeEvent.touches : [nativeEvent];
  const [first = nativeEvent, second = first] = touches;
  return {
    centre: { x: (first.pageX + second.pageX) / 2, y: (first.pageY + second.pageY) / 2 },
    distance: Math.hypot(first.pageX - second.pageX, first.pageY - second.pageY),
    fingers: Math.min(touches.length, 2),
  };
}
