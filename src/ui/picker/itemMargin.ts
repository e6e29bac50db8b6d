/**
 * In windows of these widths, the usual space would end the row exactly between two boxes and hide that there are more.
 * So the space becomes 4 points smaller (`widthsWithSmallerMargin`) or larger (`widthsWithLargerMargin`).
 */
const widthsWithSmallerMargin = [
  [370, 399],
  [440, 469],
  [520, 539],
  [590, 609],
  [670, 679],
  [710, 739],
  [780, 809],
] as const;
const widthsWithLargerMargin = [
  [350, 369],
  [420, 439],
  [490, 519],
  [570, 589],
  [640, 669],
  [740, 749],
] as const;

const isInRanges = (ranges: readonly (readonly [number, number])[], width: number) =>
  ranges.some(([from, to]) => width >= from && width <= to);

export function getItemMargin(windowWidth: number, usualMargin: number): number {
  const width = Math.floor(windowWidth);
  if (isInRanges(widthsWithSmallerMargin, width)) return usualMargin - 4;
  return isInRanges(widthsWithLargerMargin, width) ? usualMargin + 4 : usualMargin;
}
