type Pagination = { currentPage?: number; totalPages?: number } | undefined;

/** The number of the page that follows. Nothing after the last one, or where nobody knows of any other. */
export function nextPage(pagination: Pagination): number | undefined {
  const next = (pagination?.currentPage ?? 0) + 1;
  return next < (pagination?.totalPages ?? 0) ? next : undefined;
}
