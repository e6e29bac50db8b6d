import type { Coordinate, Region } from './types';

/**
 * Returns the position of each place on the map: `x` and `y` are fractions of the map's width and height, from the top
 * left. The region grows around its centre until it contains all places.
 */
export function getMarkerPositions(region: Region, places: Coordinate[]): { x: number; y: number }[] {
  const reach = (delta: number, offsets: number[]) =>
    Math.max(delta / 2, ...offsets.map((offset) => Math.abs(offset) * 1.25));
  const across = places.map(({ longitude }) => longitude - region.longitude);
  const up = places.map(({ latitude }) => latitude - region.latitude);
  const [width, height] = [reach(region.longitudeDelta, across), reach(region.latitudeDelta, up)];
  return places.map((_, at) => ({
    x: 0.5 + (across[at] ?? 0) / width / 2,
    y: 0.5 - (up[at] ?? 0) / height / 2,
  }));
}
