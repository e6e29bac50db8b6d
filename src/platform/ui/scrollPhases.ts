import type { NativeScrollEvent } from 'react-native';

/** The handlers of a scroll view for which browsers have no events. */
export type ScrollPhaseHandlers = Record<
  'onScrollBeginDrag' | 'onScrollEndDrag' | 'onMomentumScrollBegin' | 'onMomentumScrollEnd',
  (event: { nativeEvent: NativeScrollEvent }) => void
>;

export type Snapping = {
  snapToInterval?: number | null;
  snapToOffsets?: readonly number[] | null;
  snapToAlignment?: 'start' | 'center' | 'end' | null;
};

/**
 * Returns the position where a scroll that ended at `offset` must come to rest, or undefined if it can stay at
 * `offset`.
 */
export function getSnapOffset(
  { snapToInterval, snapToOffsets, snapToAlignment }: Snapping,
  offset: number,
  { view, content }: { view: number; content: number },
): number | undefined {
  const end = Math.max(0, content - view);
  if (offset >= end) return;
  if (snapToOffsets?.length)
    return Math.min(
      end,
      snapToOffsets.reduce((best, next) => (Math.abs(next - offset) < Math.abs(best - offset) ? next : best)),
    );
  if (!snapToInterval) return;
  const shift = { start: 0, center: (view - snapToInterval) / 2, end: view - snapToInterval }[
    snapToAlignment ?? 'start'
  ];
  const snapped = Math.round((offset + shift) / snapToInterval) * snapToInterval - shift;
  return Math.min(end, Math.max(0, snapped));
}

type Sample = { x: number; y: number; at: number };

/**
 * Returns the speed in points per millisecond, as on phones. It is 0 if the finger stops for a moment before it is
 * lifted.
 */
export function speedOf(samples: Sample[], now: number): { x: number; y: number } {
  const recent = samples.filter(({ at }) => now - at < 100);
  const [first, last] = [recent[0], recent.at(-1)];
  if (!first || !last || first.at === last.at) return { x: 0, y: 0 };
  const time = last.at - first.at;
  return { x: (last.x - first.x) / time, y: (last.y - first.y) / time };
}
