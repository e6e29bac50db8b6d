type VerticalSpan = { y: number; height: number };

/**
 * Returns the fraction of an element that is visible. For an element that is higher than the view, returns the fraction
 * of the view that the element fills.
 */
export function getVisibleFraction(element: VerticalSpan, view: VerticalSpan): number {
  const overlap = Math.min(element.y + element.height, view.y + view.height) - Math.max(element.y, view.y);
  const possible = Math.min(element.height, view.height);
  return possible > 0 ? Math.max(overlap, 0) / possible : 0;
}
