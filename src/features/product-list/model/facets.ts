import upperFirst from 'lodash/upperFirst';
import { capitaliseLabel, titleCase } from '@/commerce/text';
import { isMerak } from '@/env';
import { type Texts, trKeys } from '@/i18n';
import type { ProductTile } from '@/records/product';
import type { Facet, FacetValue, Pagination, Sort } from '@/records/search';
import { isLastPage } from './paging';

export const FilterFacetsButton = { CLEAR_ALL: 'clearAll' } as const;

/** The codes of all facets for sizes, in lower case. */
export const SIZE_FILTER_CODES: ReadonlySet<string> = new Set(
  `waist length accessories baby belts bigandtall bigandtallbottoms bigandtalltops bigboys biggirls bottoms boys
  dressesandjumpsuits girls littleboys littlegirls premiumline plusbottoms plussizes plustops shirtsandouterwear shoes
  socks toddler tops topsandouterwear underwear`.split(/\s+/),
);

const { CLEAR_ALL } = trKeys.ProductListSortFilterModal;
const storeFacetCode = 'instockStores';
const categoryFacetCode = 'cgid';

type FacetWithValues = { values?: { selected: boolean }[] };
const countSelectedValues = ({ values = [] }: FacetWithValues) => values.filter(({ selected }) => selected).length;

export type ValueChip = FacetValue & { facetName: string; facetCode: string; facetPriority: number };
export type Chip = ValueChip | { name: string; facetCode: typeof FilterFacetsButton.CLEAR_ALL };

export const isValueChip = (chip: Chip): chip is ValueChip => 'query' in chip;

/** One chip for each selected filter, and a last chip that clears them all. */
export function getSelectedFacets(facets: Facet[] = [], texts: Texts): Chip[] {
  const chips = facets
    .filter(({ code }) => code !== categoryFacetCode)
    .flatMap(({ code, name, priority, values = [] }) =>
      values
        .filter(({ selected }) => selected)
        .map((value): ValueChip => ({ ...value, facetName: name, facetCode: code, facetPriority: priority })),
    );
  const clearAll = capitaliseLabel(texts, CLEAR_ALL);
  return chips.length > 0 ? [...chips, { name: clearAll, facetCode: FilterFacetsButton.CLEAR_ALL }] : [];
}

/** The small text above a chip's value. */
export const getChipTitle = ({ facetName }: ValueChip, country?: string) =>
  facetName === storeFacetCode && country === 'US' ? 'In-stock Stores' : titleCase(facetName ?? '');

export const capitaliseFirstLetter = (text: string) => upperFirst(text.toLowerCase()).trimEnd();

/** The number of selected filters, for the title of the filter screen. */
export const getFacetAmount = (facets: Facet[] = []) =>
  facets
    .filter(({ code }) => code !== storeFacetCode && code !== categoryFacetCode)
    .reduce((sum, facet) => sum + countSelectedValues(facet), 0);

/** Leaves out the `hidden` facets, except those with a selected value. */
export function getFilteredFacet(facets: Facet[] = [], hidden: readonly string[] = []) {
  const offered = facets.filter(({ code, values }) => code && values && code !== storeFacetCode);
  return {
    filteredFacets: offered.filter((facet) => countSelectedValues(facet) > 0 || !hidden.includes(facet.code)),
    facetCount: offered.reduce((sum, facet) => sum + countSelectedValues(facet), 0),
  };
}

export const getFormattedFacetTitle = ({ code, name }: Pick<Facet, 'code' | 'name'>, texts: Texts) =>
  !isMerak && SIZE_FILTER_CODES.has(code.toLowerCase()) ? `${texts.string(trKeys.Common.SIZE)} - ${name}` : name;

/** True if all products of the list are sold out for good. The filter screen then hides waist and length. */
export const soldOutOnlyProducts = (products: Pick<ProductTile, 'soldOutForever'>[] = [], pagination?: Pagination) =>
  isLastPage(pagination) && products.every(({ soldOutForever }) => soldOutForever);

/** The facets that the filter screen shows. */
export function getVisibleFacets(facets: Facet[] = [], products?: ProductTile[], pagination?: Pagination) {
  const hidden = soldOutOnlyProducts(products, pagination) ? ['waist', 'length'] : [];
  return getFilteredFacet(
    facets.filter(({ name }) => isMerak || name !== 'Sustainability'),
    hidden,
  ).filteredFacets;
}

/** Some shops send the sort orders as a facet. Returns true for this facet. */
export const isSortFacet = ({ code }: Pick<Facet, 'code'>) => code === 'sort_by';

/**
 * A tap on a filter value while the filtered list is still loading. Values are identified by their names, because some
 * shops send no codes for them.
 */
export type FacetTap = { facet: string; value: string };

/** Applies the taps to the facets, so that the checkboxes change before the results arrive. */
export const applyTaps = (facets: Facet[], taps: FacetTap[]): Facet[] =>
  facets.map((facet) => {
    const facetTaps = taps.filter((tap) => tap.facet === facet.code);
    if (facetTaps.length === 0) return facet;
    const isToggled = ({ name }: FacetValue) => facetTaps.filter(({ value }) => value === name).length % 2 === 1;
    const isSelected = (value: FacetValue) =>
      // Only one sort order can be selected, so the last tap decides. In other facets, each tap selects or deselects
      // one value.
      isSortFacet(facet) ? value.name === facetTaps.at(-1)?.value : Boolean(value.selected) !== isToggled(value);
    return { ...facet, values: facet.values.map((value) => ({ ...value, selected: isSelected(value) })) };
  });

/** Replaces the sort order in a search text like ":price-asc:color:Blue" with `sortBy`. */
export const replaceSortOrder = (query: string, sorts: Sort[], sortBy: string) =>
  sorts.reduce((text, { code }) => (code ? text.replace(code, () => sortBy) : text), query);
