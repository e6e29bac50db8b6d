type Layout = { containerWidth: number; itemsPerPage?: number; peekSize?: number; centerMode?: boolean };

/** How wide items and pages are. An item may be cut by the edge of its page, a page holds whole items only. */
export function pagesOf(itemCount: number, { containerWidth, itemsPerPage, peekSize = 0, centerMode }: Layout) {
  const perPage = itemsPerPage || 2;
  const whole = Math.max(1, Math.floor(perPage));
  const itemWidth = Math.max(0, containerWidth - peekSize * (centerMode ? 2 : 1)) / perPage;
  return { itemWidth, pageWidth: itemWidth * whole, pageCount: Math.ceil(itemCount / whole) };
}

/** Phones round offsets to whole pixels. */
const rounding = 1;

/** The page on which a scroll has come to rest. The last one may be too narrow to reach its own place. */
export function pageAt(offset: number, pageWidth: number, pageCount: number) {
  if (offset > pageWidth * (pageCount - 2) + rounding) return pageCount - 1;
  return pageWidth ? Math.floor((Math.max(0, offset) + rounding) / pageWidth) : 0;
}

/** Whether a drag that ends has gone far or fast enough to turn the page. */
export const isTurned = (distance: number, speed: number) => distance > 80 || speed > 0.5;
