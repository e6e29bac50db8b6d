import { type CountryCode, countries } from '../countries.ts';
import { translate } from '../languages/languages.ts';
import { formatWholeAmount } from '../money.ts';
import { findStore } from '../stores/stores.ts';
import { type Catalogue, type Item, priceOf } from './catalogue.ts';
import { categoriesOf, findCategory } from './categories.ts';

export type FacetRule = {
  code: string;
  name: string;
  /** The values of this filter that match the item. */
  valuesOf(item: Item, catalogue: Catalogue, country: CountryCode): readonly string[];
  /** The value's text for shoppers. Without this function, the value itself is translated. */
  label?(value: string, country: CountryCode, language?: string): string;
};

const sizeFacets: Record<string, string> = {
  tops: 'Tops',
  bottoms: 'Bottoms',
  dressesandjumpsuits: 'Dresses',
  boys: 'Boys',
  girls: 'Girls',
  toddler: 'Toddler',
  shoes: 'Shoes',
  belts: 'Belts',
};

const sizesOf = (item: Item, catalogue: Catalogue, part: 'waist' | 'length' | 'label'): string[] => [
  ...new Set(catalogue.availableVariants(item).flatMap(({ size }) => size[part] ?? [])),
];

const priceSteps = [25, 50, 75, 100];

function getPriceRange(item: Item, country: CountryCode): string {
  const amount = priceOf(item, country).now / 100 / countries[country].rate;
  const step = priceSteps.findIndex((limit) => amount < limit);
  if (step === 0) return `0-${priceSteps[0]}`;
  return step < 0 ? `${priceSteps.at(-1)}-` : `${priceSteps[step - 1]}-${priceSteps[step]}`;
}

function formatPriceRange(range: string, country: CountryCode, language?: string): string {
  const [from, to] = range
    .split('-')
    .map(
      (amount) => amount && formatWholeAmount(Math.round(Number(amount) * countries[country].rate), country, language),
    );
  if (!to) return translate('# and above', language, from);
  return range.startsWith('0') ? translate('Under #', language, to) : `${from} – ${to}`;
}

export const facetRules: FacetRule[] = [
  {
    code: 'cgid',
    name: 'Category',
    valuesOf: (item) => categoriesOf(item).map(({ id }) => id),
    label: (id, _, language) => {
      const category = findCategory(id);
      const parent = category?.parent && findCategory(category.parent);
      const name = translate(category?.name ?? id, language);
      return parent ? `${translate(parent.name, language)} ${name}` : name;
    },
  },
  { code: 'itemType', name: 'Item Type', valuesOf: ({ style }) => [style.line.itemType] },
  { code: 'fit', name: 'Fit', valuesOf: ({ style }) => (style.line.garment === 'trousers' ? [style.fit] : []) },
  { code: 'waist', name: 'Waist', valuesOf: (item, catalogue) => sizesOf(item, catalogue, 'waist') },
  { code: 'length', name: 'Length', valuesOf: (item, catalogue) => sizesOf(item, catalogue, 'length') },
  ...Object.entries(sizeFacets).map(([code, name]) => ({
    code,
    name,
    valuesOf: (item: Item, catalogue: Catalogue) =>
      item.sizeRun.facet === code ? sizesOf(item, catalogue, 'label') : [],
  })),
  { code: 'color', name: 'Color', valuesOf: ({ colour }) => [colour.group] },
  {
    code: 'price',
    name: 'Price',
    valuesOf: (item, _, country) => [getPriceRange(item, country)],
    label: formatPriceRange,
  },
  {
    code: 'instockStores',
    name: 'In Stock Stores',
    valuesOf: (item, catalogue, country) =>
      catalogue
        .storesWith(item)
        .flatMap(({ address, storeId }) => (address.region.countryIso === country ? storeId : [])),
    label: (storeId) => findStore(storeId)?.displayName ?? storeId,
  },
];
