import type { VariantOption } from '@/records/product';
import { chosenSize } from './chosenSize';
import { mediaOf } from './media';
import { featureValues, isComingSoon, isSoldOut, isUnavailable } from './product';

const size = (displaySizeDescription: string, stockLevel = 1): VariantOption => ({
  code: `1000000010${displaySizeDescription}`,
  upc: '',
  displaySizeDescription,
  stock: { stockLevel, stockLevelStatus: stockLevel ? 'inStock' : 'outOfStock' },
});
const productType = { code: 'men_top_vka', productSizeType: 'ONE_DIMENTIONAL' as const };
const nameless = { ...size('XS'), displaySizeDescription: undefined as never };
const product = { code: '100000001', productType, variantOptions: [size('S'), size('M'), size('L'), nameless] };
const savedSizes = [{ productType, size: 'L' }];

test.each([
  ['the size that the page was opened with', { productId: '1000000010S', scannedSize: 'M', savedSizes }, 'S'],
  ['the size that was scanned', { productId: product.code, scannedSize: 'M', savedSizes }, 'M'],
  ["the member's own size", { productId: product.code, savedSizes }, 'L'],
  ['none', { productId: product.code }, undefined],
])('the page begins with %s', (_case, wishes, expected) => {
  expect(chosenSize(product, undefined, { ...wishes, keepsSize: true })?.displaySizeDescription).toBe(expected);
});

describe('after a choice no wish puts another size in its place', () => {
  const wishes = { productId: '1000000010S', scannedSize: 'S', savedSizes };
  const [small, medium] = product.variantOptions;
  const other = { ...product, code: '100000002' };
  test.each([
    ['the chosen size', product, medium, false, 'M'],
    ['half of waist and length', product, undefined, true, undefined],
    ['another colour, where sizes are kept', other, medium, true, 'M'],
    ['another colour, where they are not', other, medium, false, undefined],
    ['a colour that lacks the size', { ...other, variantOptions: [small, size('L')] }, medium, true, undefined],
    ['what comes in one size', { ...other, variantOptions: [size('One Size')] }, medium, false, 'One Size'],
  ])('%s', (_case, shown, chosen, keepsSize, expected) => {
    const choice = { colour: product.code, size: chosen };
    const found = chosenSize(shown as typeof product, choice, { ...wishes, keepsSize });
    expect(found?.displaySizeDescription).toBe(expected);
  });
});

test.each([
  ['in stock', {}, [false, false, false]],
  ['not there yet', { variantOptions: [size('S', 0)], comingSoon: true }, [true, false, true]],
  ['the last ones', { soldOutForever: true }, [false, true, false]],
  ['gone for good', { variantOptions: [size('S', 0)], soldOutForever: true }, [false, true, true]],
  ['run out for now', { variantOptions: [size('S', 0)] }, [false, false, false]],
  ['without any size', { variantOptions: undefined }, [false, true, true]],
])('%s', (_case, changes, expected) => {
  const shown = { ...product, ...changes };
  expect([isComingSoon(shown), isSoldOut(shown), isUnavailable(shown)]).toEqual(expected);
});

test('facts are found by their code, or by their name in the language of the shopper', () => {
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
  expect(featureValues(classifications, 'FIT', 'apparel.fit')).toEqual(['Slim', 'Roomy']);
  expect(featureValues(undefined, 'FIT', 'apparel.fit')).toEqual([]);
});

test('the film is the second picture, where films are shown', () => {
  const picture = (url: string) => ({ url, format: 'Regular_Mobile' as const });
  const film = { url: 'film', format: 'Video' as const };
  const gallery = { galleryImage: [picture('front'), picture('back')], videos: [film] };
  const urls = (hasFilms: boolean) => mediaOf(gallery, hasFilms).map(({ url }) => url);
  expect([urls(true), urls(false)]).toEqual([
    ['front', 'film', 'back'],
    ['front', 'back'],
  ]);
  expect(mediaOf(undefined, true)).toEqual([]);
});
