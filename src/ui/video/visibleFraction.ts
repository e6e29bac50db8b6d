type Span = { y: number; height: number };

/** How much of a part can be seen, or, of one that is higher than the view, how much of the view it fills. */
export function visibleFraction(part: Span, view: Span): number {
  const overlap = Math.min(part.y + part.height, view.y + view.height) - Math.max(part.y, view.y);
  const possible = Math.min(part.height, view.height);
  return possible > 0 ? Math.max(overlap, 0) / possible : 0;
}
