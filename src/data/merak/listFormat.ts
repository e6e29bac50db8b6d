import chunk from 'lodash/chunk';
import { sortVariantsBySize } from '@/commerce/sizes';
import type { ProductPrice } from '@/records/product';
import type { Facet, FacetValue, ProductList } from '@/records/search';

type FacetPair = readonly [facet: string, value: string];

/** Facets that allow only one value at a time. */
const singleValueFacets = ['price'];

/** Search queries contain facet codes without "c_", and ranges without brackets: "c_waist" becomes "waist". */
function toFacetPair({ code }: Facet, { query }: Partial<FacetValue>): FacetPair {
  const value = String(query?.query.value ?? '');
  return [code.replace(/^c_/, ''), value.includes('..') ? value.slice(1, -1) : value];
}

const isSamePair = ([facet, value]: FacetPair) => {
  return (other: FacetPair) => other[0] === facet && other[1] === value;
};

function toggleFacetValue(chosenPairs: FacetPair[], pair: FacetPair): FacetPair[] {
  if (chosenPairs.some(isSamePair(pair))) return chosenPairs.filter((chosenPair) => !isSamePair(pair)(chosenPair));
  const [facet] = pair;
  return [
    ...(singleValueFacets.includes(facet) ? chosenPairs.filter(([other]) => other !== facet) : chosenPairs),
    pair,
  ];
}

const withAmountToPay = (price: ProductPrice): ProductPrice => ({
  ...price,
  value: price.value || price.softPrice || price.regularPrice,
});

/**
 * India's services return facet values without search queries, and some prices without the amount to pay. This function
 * adds both, so that one list screen works for all editions.
 */
export function toSharedListFormat(list: ProductList, keyword = '', letters: string[] = []): ProductList {
  const [text = '', , ...queryParts] = keyword.split(':');
  // In a search such as "shirt::color:Blue", the empty text between the colons is the sort order, which is sent in a
  // separate parameter.
  const write = (pairs: FacetPair[]) => (pairs.length > 0 ? [text, '', ...pairs.flat()].join(':') : text);
  const facets = list.facets.filter(({ category }) => !category);
  const selectedPairs = facets.flatMap((facet) =>
    facet.values.filter(({ selected }) => selected).map((value) => toFacetPair(facet, value)),
  );
  // The back end returns only facet values that the found products have. If it finds no products, the chosen values are
  // missing, so they are taken from the query.
  const chosenPairs = list.products.length > 0 ? selectedPairs : (chunk(queryParts, 2) as unknown as FacetPair[]);
  const complete = (facet: Facet): Facet => {
    const values = facet.values.map((value) => ({
      ...value,
      query: { ...value.query, query: { value: write(toggleFacetValue(chosenPairs, toFacetPair(facet, value))) } },
    }));
    return {
      ...facet,
      values: facet.code === 'c_waist' ? values.sort(sortVariantsBySize(({ name }) => name, letters)) : values,
    };
  };
  return {
    ...list,
    products: list.products.map((product) => ({ ...product, price: product.price && withAmountToPay(product.price) })),
    facets: facets.map(complete),
    currentQuery: { ...list.currentQuery, query: { value: keyword } },
  };
}
