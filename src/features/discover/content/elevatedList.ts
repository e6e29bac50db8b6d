import type { ContentList, ElevatedProductList } from '@/records/content';

/**
 * Returns the banner that editors have created for a category. Editors may enter several category ids for one banner,
 * in one text or as a list.
 */
export function getElevatedPLPContent(
  categoryId: string | undefined,
  response: ContentList<ElevatedProductList> | undefined,
): ElevatedProductList | false {
  if (!categoryId || !response) return false;
  const names = ({ category_id: ids }: { category_id?: string | string[] }) =>
    typeof ids === 'string' ? ids.split(/[^\w-]+/) : ids;
  return response.entries?.find((entry) => names(entry)?.includes(categoryId)) ?? false;
}
