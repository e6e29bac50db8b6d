type CarouselLayout = { containerWidth: number; itemsPerPage?: number; peekSize?: number; centerMode?: boolean };

/**
 * Returns the widths of items and pages, and the number of pages. With 2.5 items per page, the list still scrolls by
 * two whole items.
 */
export function getPageLayout(
  itemCount: number,
  { containerWidth, itemsPerPage, peekSize = 0, centerMode }: CarouselLayout,
) {
  const perPage = itemsPerPage || 2;
  const whole = Math.max(1, Math.floor(perPage));
  const itemWidth = Math.max(0, containerWidth - peekSize * (centerMode ? 2 : 1)) / perPage;
  return { itemWidth, pageWidth: itemWidth * whole, pageCount: Math.ceil(itemCount / whole) };
}

/** Phones round scroll offsets to whole pixels, so an offset may differ by up to 1 pixel from the calculated one. */
const roundingTolerance = 1;

/**
 * Returns the index of the page at a scroll offset. If the last page is not full, the list stops before the start of
 * this page. So every offset after the start of the second-last page belongs to the last page.
 */
export function getPageAtOffset(offset: number, pageWidth: number, pageCount: number) {
  if (offset > pageWidth * (pageCount - 2) + roundingTolerance) return pageCount - 1;
  return pageWidth ? Math.floor((Math.max(0, offset) + roundingTolerance) / pageWidth) : 0;
}

/** Whether a finished drag was long or fast enough to turn the page. */
export const shouldTurnPage = (distance: number, speed: number) => distance > 80 || speed > 0.5;
