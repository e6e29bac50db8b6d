import { getSortCode, isStoreSelected } from './productList';
import { getOldPDPRecommendationPayload } from './recommendations';

const [selectedStore, otherStore] = [{ storeId: '1' }, { storeId: '2' }];
const chosenFacets = [{ facetCode: 'instockStores', facetValueCode: '1' }];

test('the shopper’s store is the preferred store, or else the store of the bag, or else the recommended store', () => {
  expect(isStoreSelected(selectedStore, otherStore, otherStore, chosenFacets)).toBe(true);
  expect(isStoreSelected(undefined, otherStore, selectedStore, chosenFacets)).toBe(true);
  expect(isStoreSelected(undefined, selectedStore, otherStore, chosenFacets)).toBe(false);
  expect(isStoreSelected(undefined, undefined, undefined, [])).toBe(false);
});

test('returns the selected sort order, or else the first one', () => {
  expect(getSortCode([{ code: 'a' }, { code: 'b', selected: true }])).toBe('b');
  expect(getSortCode([{ code: 'a' }])).toBe('a');
  expect(getSortCode()).toBe('');
});

test('requests recommendations for the product on screen, or else for the bag', () => {
  const entry = (code: string, regularPrice: number) => ({
    product: {
      price: { regularPrice },
      baseOptions: [{ variantType: 'PC9Product' as const, selected: { code, displaySizeDescription: 'M' } }],
    },
  });
  const bag = [entry('111111111', 20), { product: {} }];
  const inBag = [{ pc_9: '111111111', regular_price: 20 }];
  expect(getOldPDPRecommendationPayload(bag)).toEqual({ cartProducts: inBag, exclude_pc9s: [] });
  expect(getOldPDPRecommendationPayload(bag, true, { code: '222222222' })).toEqual({
    cartProducts: [{ pc_9: '222222222', regular_price: 0 }],
    exclude_pc9s: ['111111111'],
  });
  expect(getOldPDPRecommendationPayload([], true)).toBeUndefined();
});
