import chunk from 'lodash/chunk';
import { formatPriceWithCurrencyIcon } from '@/commerce/currency';
import { sortVariantsBySize } from '@/commerce/sizes';
import type { ProductPrice } from '@/records/product';
import type { Facet, FacetValue, ProductList } from '@/records/search';

type Pair = readonly [facet: string, value: string];

/** Of these a shopper can have one value at a time. */
const single = ['price'];

/** The search calls a facet by less than its code, and writes a range without its brackets: "c_waist" is "waist". */
function pairOf({ code }: Facet, { query }: Partial<FacetValue>): Pair {
  const value = String(query?.query.value ?? '');
  return [code.replace(/^c_/, ''), value.includes('..') ? value.slice(1, -1) : value];
}

const isSame = ([facet, value]: Pair) => {
  return (other: Pair) => other[0] === facet && other[1] === value;
};

function turn(chosen: Pair[], pair: Pair): Pair[] {
  if (chosen.some(isSame(pair))) return chosen.filter((one) => !isSame(pair)(one));
  const [facet] = pair;
  return [...(single.includes(facet) ? chosen.filter(([other]) => other !== facet) : chosen), pair];
}

function formatted(price: ProductPrice): ProductPrice {
  const { value, regularPrice, softPrice } = price;
  return {
    ...price,
    value: value || softPrice || regularPrice,
    regularPriceFormattedValue: formatPriceWithCurrencyIcon(regularPrice),
    softPriceFormattedValue: softPrice ? formatPriceWithCurrencyIcon(softPrice) : '',
  };
}

/**
 * India's services name the values of a facet and give prices as numbers. Here each value learns the whole search that
 * it leads to, and each price is written out, so that one list can show what any shop has found.
 */
export function completeList(list: ProductList, keyword = '', letters: string[] = []): ProductList {
  const [text = '', , ...asked] = keyword.split(':');
  // What is chosen here follows an empty order, as the search wants nothing before it.
  const write = (pairs: Pair[]) => (pairs.length > 0 ? [text, '', ...pairs.flat()].join(':') : text);
  const facets = list.facets ?? [];
  const known = facets
    .filter(({ category }) => !category)
    .flatMap((facet) => facet.values?.filter(({ selected }) => selected).map((value) => pairOf(facet, value)) ?? []);
  // Facets name only what is there: nothing of what has left the list empty.
  const chosen = list.products.length > 0 ? known : (chunk(asked, 2) as unknown as Pair[]);
  const complete = (facet: Facet): Facet => {
    const values = facet.values?.map((value) => ({
      ...value,
      query: { ...value.query, query: { value: write(turn(chosen, pairOf(facet, value))) } },
    }));
    return {
      ...facet,
      values: facet.code === 'c_waist' ? values.sort(sortVariantsBySize(({ name }) => name, letters)) : values,
    };
  };
  return {
    ...list,
    products: list.products.map((product) => ({ ...product, price: product.price && formatted(product.price) })),
    facets: facets.filter(({ category }) => !category).map(complete),
    currentQuery: { ...list.currentQuery, query: { value: keyword } },
  };
}
