import { act, fireEvent, screen } from '@testing-library/react-native';
import { getOpenedScreens, renderScreen } from '@/app/testing';
import { BaseStore } from '@/core/baseStore';
import { navigation } from '@/platform/navigation';
import { getState } from '@/store';

const preferredStore = {
  storeId: '7',
  displayName: 'Market Street',
  weekOpeningHours: [],
  address: { town: 'Austin' },
};

/** The back end's answer to a search. If the search contains a store filter, it has `inStock` results. */
const createList = (keyword: string, inStock: number) => {
  const storeId = /instockStores:(\d+)/.exec(keyword)?.[1];
  return {
    products: [{ code: '1', name: 'Jeans' }],
    pagination: { currentPage: 0, totalPages: 1, totalResults: storeId ? inStock : 40 },
    categoryCode: 'jeans',
    currentQuery: { query: { value: keyword }, url: '' },
    sorts: [],
    facets: [],
    breadcrumbs: storeId ? [{ facetCode: 'instockStores', facetValueCode: storeId }] : [],
  };
};

const updateCartShopTheStore = jest.fn(() => ({}));

async function openFilter(inStock: number) {
  const keywords: string[] = [];
  let preferred = preferredStore;
  await renderScreen(
    'SortFilterModalScreen',
    { productListComponentId: 'list', recommendedStore: { storeId: '8' } },
    {
      state: {
        productListHash: { list: { data: createList(':relevance:color:Blue', 0) } },
        baseStore: { data: { features: [{ feature: 'app_bopis', enabled: true }] } },
      } as never,
      replies: {
        shopTheStore: {
          fetchShopTheStorePreferredStore: () => preferred,
          updateShopTheStorePreferredStore({ storeId }: { storeId: string }) {
            preferred = { ...preferredStore, storeId };
          },
          updateCartShopTheStore,
        },
        product: {
          fetchProductList: ({ keyword = '' }: { keyword?: string }) => {
            keywords.push(keyword);
            return createList(keyword, inStock);
          },
        },
      } as never,
    },
  );
  const box = await screen.findByRole('checkbox', { name: /^Market Street/ });
  await fireEvent.press(box);
  return keywords;
}
const preferredStoreQuery = ':relevance:color:Blue:instockStores:7';
const isOutOfStock = () => getState().category.selectedOutOfStockStoreSelected;

test('the pickup filter adds the preferred store to the filters that are already selected', async () => {
  const keywords = await openFilter(12);
  expect(await screen.findByText('SHOW (12)')).toBeOnTheScreen();
  expect([keywords, isOutOfStock()]).toEqual([[preferredStoreQuery], false]);
});

test('if the store has none of the listed products, the store filter is removed and a notice explains why', async () => {
  const keywords = await openFilter(0);
  expect(await screen.findByText(/^We don’t have items for pickup in this category/)).toBeOnTheScreen();
  expect([keywords, isOutOfStock()]).toEqual([[preferredStoreQuery, ':relevance:color:Blue'], true]);
  expect(screen.getByText('SHOW (40)')).toBeOnTheScreen();
});

test('outside the United States, a store without any of the listed products gives an empty list', async () => {
  BaseStore.setBaseStore({ country: { isocode: 'CA' } } as never);
  const keywords = await openFilter(0);
  expect(await screen.findByText('SHOW (0)')).toBeOnTheScreen();
  expect([keywords, isOutOfStock()]).toEqual([[preferredStoreQuery], false]);
  BaseStore.setBaseStore(undefined);
});

test('a store that is chosen in the filter is also saved in a cart without pickup items', async () => {
  const showModal = jest.spyOn(navigation, 'showModal').mockResolvedValue('');
  const keywords = await openFilter(12);
  await screen.findByText('SHOW (12)');
  await fireEvent.press(screen.getByText('Change'));
  const onSelectStore = getOpenedScreens(showModal)[0]?.onSelectStore as (store: object) => Promise<void>;
  await act(() => onSelectStore({ storeId: '9' }));
  expect(updateCartShopTheStore).toHaveBeenCalledWith({ storeId: '9' });
  expect(keywords.at(-1)).toBe(':relevance:color:Blue:instockStores:9');
  showModal.mockRestore();
});
