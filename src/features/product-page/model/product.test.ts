import type { VariantOption } from '@/records/product';
import { getMedia } from './media';
import { getFeatureValues, isComingSoon, isSoldOut, isUnavailable } from './product';
import { getSelectedSize } from './selectedSize';

const createSize = (displaySizeDescription: string, stockLevel = 1): VariantOption => ({
  code: `1000000010${displaySizeDescription}`,
  upc: '',
  displaySizeDescription,
  stock: { stockLevel, stockLevelStatus: stockLevel ? 'inStock' : 'outOfStock' },
});
const productType = { code: 'men_top_vka', productSizeType: 'ONE_DIMENTIONAL' as const };
const namelessSize = { ...createSize('XS'), displaySizeDescription: undefined as never };
const product = {
  code: '100000001',
  productType,
  variantOptions: [createSize('S'), createSize('M'), createSize('L'), namelessSize],
};
const savedSizes = [{ productType, size: 'L' }];

test.each([
  ['the size that the page was opened with', { productId: '1000000010S', favouriteSize: 'M', savedSizes }, 'S'],
  ['the size of the favourite', { productId: product.code, favouriteSize: 'M', savedSizes }, 'M'],
  ["the member's saved size", { productId: product.code, savedSizes }, 'L'],
  ['no size', { productId: product.code }, undefined],
])('the page initially selects %s', (_case, hints, expected) => {
  expect(getSelectedSize(product, undefined, { ...hints, keepsSize: true })?.displaySizeDescription).toBe(expected);
});

describe('selected size', () => {
  const hints = { productId: '1000000010S', favouriteSize: 'S', savedSizes };
  const [small, medium] = product.variantOptions;
  const other = { ...product, code: '100000002' };
  test.each([
    ['the size stays selected', product, medium, false, 'M'],
    ['only a waist or only a length counts as no size', product, undefined, true, undefined],
    ['another colour keeps it if the edition keeps sizes', other, medium, true, 'M'],
    ['another colour selects none if the edition does not keep sizes', other, medium, false, undefined],
    [
      'a colour without that size selects none',
      { ...other, variantOptions: [small, createSize('L')] },
      medium,
      true,
      undefined,
    ],
    [
      'a colour with a single size selects that one',
      { ...other, variantOptions: [createSize('One Size')] },
      medium,
      false,
      'One Size',
    ],
  ])('after the shopper has selected a size, %s', (_case, shownProduct, selectedSize, keepsSize, expected) => {
    const choice = { colour: product.code, size: selectedSize };
    const size = getSelectedSize(shownProduct as typeof product, choice, { ...hints, keepsSize });
    expect(size?.displaySizeDescription).toBe(expected);
  });
});

test.each([
  ['in stock', {}, [false, false, false]],
  ['not on sale yet', { variantOptions: [createSize('S', 0)], comingSoon: true }, [true, false, true]],
  ['the last units of a discontinued product', { soldOutForever: true }, [false, true, false]],
  ['sold out and discontinued', { variantOptions: [createSize('S', 0)], soldOutForever: true }, [false, true, true]],
  ['out of stock for now', { variantOptions: [createSize('S', 0)] }, [false, false, false]],
  ['without any sizes', { variantOptions: undefined }, [false, true, true]],
])('whether a product is coming soon, sold out or unavailable: %s', (_case, changes, expected) => {
  const changedProduct = { ...product, ...changes };
  expect([isComingSoon(changedProduct), isSoldOut(changedProduct), isUnavailable(changedProduct)]).toEqual(expected);
});

test('details of a product are found by their code, or by their name in the language of the shopper', () => {
  const feature = (code: string, name: string, value: string) => ({ code, name, featureValues: [{ value }] });
  const features = [
    feature('apparel.fit', 'Coupe', 'Slim'),
    feature('x', 'How it fits', 'Roomy'),
    feature('y', 'Z', '?'),
  ];
  const classifications = [
    { code: 'apparel', name: '', features },
    { code: 'other', name: 'Other', features },
  ];
  expect(getFeatureValues(classifications, 'FIT', 'apparel.fit')).toEqual(['Slim', 'Roomy']);
  expect(getFeatureValues(undefined, 'FIT', 'apparel.fit')).toEqual([]);
});

test('the video comes second if the shop shows videos', () => {
  const picture = (url: string) => ({ url, format: 'Regular_Mobile' as const });
  const film = { url: 'film', format: 'Video' as const };
  const gallery = { galleryImage: [picture('front'), picture('back')], videos: [film] };
  const urls = (hasFilms: boolean) => getMedia(gallery, hasFilms).map(({ url }) => url);
  expect([urls(true), urls(false)]).toEqual([
    ['front', 'film', 'back'],
    ['front', 'back'],
  ]);
  expect(getMedia(undefined, true)).toEqual([]);
});
