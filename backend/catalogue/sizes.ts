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
  /** The code of the filter with these sizes. Trousers also have a second filter, "length". */
  facet: string;
  sizes: Size[];
};

const createSizeRun = (facet: string, ...labels: string[]): SizeRun => ({
  type: 'ONE_DIMENTIONAL',
  facet,
  sizes: labels.map((label) => ({ code: label === 'One Size' ? 'OS' : label.replace(/\W/g, '').toUpperCase(), label })),
});

const createTrouserSizeRun = (waists: number[], lengths: number[]): SizeRun => ({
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
  menBottoms: createTrouserSizeRun([28, 29, 30, 31, 32, 33, 34, 36, 38, 40], [30, 32, 34]),
  womenBottoms: createTrouserSizeRun([24, 25, 26, 27, 28, 29, 30, 31, 32, 33], [28, 30, 32]),
  tops: createSizeRun('tops', 'XS', 'S', 'M', 'L', 'XL', 'XXL'),
  dresses: createSizeRun('dressesandjumpsuits', 'XS', 'S', 'M', 'L', 'XL'),
  shorts: createSizeRun('bottoms', '26', '28', '30', '32', '34', '36', '38'),
  boys: createSizeRun('boys', '4', '5', '6', '7', '8', '10', '12', '14'),
  girls: createSizeRun('girls', '4', '5', '6', '7', '8', '10', '12', '14'),
  toddler: createSizeRun('toddler', '2T', '3T', '4T'),
  menShoes: createSizeRun('shoes', '7', '8', '9', '10', '11', '12', '13'),
  womenShoes: createSizeRun('shoes', '5', '6', '7', '8', '9', '10'),
  belts: createSizeRun('belts', 'S', 'M', 'L', 'XL'),
  one: createSizeRun('accessories', 'One Size'),
  amounts: giftCardAmounts,
} satisfies Record<string, SizeRun>;
