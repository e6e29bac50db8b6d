/**
 * In windows of these widths, the usual space would end the row exactly between two boxes and hide that there are more.
 * So the space becomes 4 points smaller (`closer`) or larger (`wider`).
 */
const closer = [
  [370, 399],
  [440, 469],
  [520, 539],
  [590, 609],
  [670, 679],
  [710, 739],
  [780, 809],
] as const;
const wider = [
  [350, 369],
  [420, 439],
  [490, 519],
  [570, 589],
  [640, 669],
  [740, 749],
] as const;

const isIn = (ranges: readonly (readonly [number, number])[], width: number) =>
  ranges.some(([from, to]) => width >= from && width <= to);

export function getItemMargin(windowWidth: number, usual: number): number {
  const width = Math.floor(windowWidth);
  if (isIn(closer, width)) return usual - 4;
  return isIn(wider, width) ? usual + 4 : usual;
}
