import type { ProductSizeType } from '../../src/records/product.ts';

export type Size = {
  code: string;
  label: string;
  waist?: string;
  length?: string;
  /** For gift cards, whose sizes are amounts: the amount in US cents. */
  price?: number;
};

export type SizeRun = {
  type: ProductSizeType;
  /** The code of the size filter. Trousers have two: "waist" and "length". */
  facet: string;
  sizes: Size[];
};

const singleSizes = (facet: string, ...labels: string[]): SizeRun => ({
  type: 'ONE_DIMENTIONAL',
  facet,
  sizes: labels.map((label) => ({ code: label === 'One Size' ? 'OS' : label.replace(/\W/g, '').toUpperCase(), label })),
});

const trouserSizes = (waists: number[], lengths: number[]): SizeRun => ({
  type: 'TWO_DIMENTIONAL',
  facet: 'waist',
  sizes: waists.flatMap((waist) =>
    lengths.map((length) => ({
      code: `${waist}${length}`,
      label: `${waist}W X ${length}L`,
      waist: String(waist),
      length: String(length),
    })),
  ),
});

const giftCardAmounts: SizeRun = {
  type: 'ONE_DIMENTIONAL',
  facet: 'accessories',
  sizes: [25, 50, 75, 100, 150, 200].map((amount) => ({
    code: String(amount).padStart(3, '0'),
    label: `$${amount}`,
    price: amount * 100,
  })),
};

export const sizeRuns = {
  menBottoms: trouserSizes([28, 29, 30, 31, 32, 33, 34, 36, 38, 40], [30, 32, 34]),
  womenBottoms: trouserSizes([24, 25, 26, 27, 28, 29, 30, 31, 32, 33], [28, 30, 32]),
  tops: singleSizes('tops', 'XS', 'S', 'M', 'L', 'XL', 'XXL'),
  dresses: singleSizes('dressesandjumpsuits', 'XS', 'S', 'M', 'L', 'XL'),
  shorts: singleSizes('bottoms', '26', '28', '30', '32', '34', '36', '38'),
  boys: singleSizes('boys', '4', '5', '6', '7', '8', '10', '12', '14'),
  girls: singleSizes('girls', '4', '5', '6', '7', '8', '10', '12', '14'),
  toddler: singleSizes('toddler', '2T', '3T', '4T'),
  menShoes: singleSizes('shoes', '7', '8', '9', '10', '11', '12', '13'),
  womenShoes: singleSizes('shoes', '5', '6', '7', '8', '9', '10'),
  belts: singleSizes('belts', 'S', 'M', 'L', 'XL'),
  one: singleSizes('accessories', 'One Size'),
  amounts: giftCardAmounts,
} satisfies Record<string, SizeRun>;
