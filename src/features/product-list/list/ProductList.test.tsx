import { act, fireEvent, screen, userEvent } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import type { ProductListQuery } from '@/data/product';
import { enterEnvironment } from '@/env/testing';
import { tr, trKeys } from '@/i18n';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import type { ProductList } from '@/records/search';
import { getNextPageQuery } from '../model/paging';
import { fetchProductList } from '../requests';
import { getCurrentList } from './useProductList';

const mockRenderedCodes: string[] = [];
jest.mock('@/ui/products/ProductImage', () => ({
  ProductImage({ product, onFavoritesPress }: { product: { code: string }; onFavoritesPress: () => void }) {
    'use no memo';
    const { Text } = jest.requireActual('@/platform/ui');
    mockRenderedCodes.push(product.code);
    return <Text onPress={onFavoritesPress}>{`heart ${product.code}`}</Text>;
  },
}));
const takeRenderedCodes = () => mockRenderedCodes.splice(0);

const pageSize = 4;
const createPage = (currentPage: number) =>
  ({
    products: Array.from({ length: pageSize }, (_, at) => {
      const code = String(currentPage * pageSize + at);
      return { code, name: `Jeans ${code}`, channels: [] as string[] };
    }),
    pagination: { currentPage, totalPages: 3, totalResults: 12, pageSize, sort: 'relevance' },
    currentQuery: { query: { value: ':relevance' }, url: '/c/jeans' },
    categoryCode: 'jeans',
    categoryName: 'Jeans',
    sorts: [],
    facets: [],
    breadcrumbs: [],
  }) as unknown as ProductList;

const createPrice = (regularPriceFormattedValue: string) => ({ regularPrice: 1, regularPriceFormattedValue });

const openList = (fetchProductListReply: (query: ProductListQuery) => unknown) =>
  renderScreen(
    'ProductListScreen',
    { query: { categoryId: 'jeans', currentPage: 0 }, headerTitle: 'Jeans' },
    { replies: { product: { fetchProductList: fetchProductListReply } } },
  );

const getListId = (store: Awaited<ReturnType<typeof openList>>) =>
  Object.keys(store.getState().productListHash)[0] ?? '';

test('loading another page or adding a favourite re-renders only the affected tiles', async () => {
  const store = await openList(({ currentPage = 0 }) => createPage(currentPage));
  await screen.findByText('heart 3');
  takeRenderedCodes();

  const id = getListId(store);
  await act(async () => {
    await fetchProductList(store.dispatch, id, getNextPageQuery(getCurrentList(id)) ?? {}, { loadMoreMode: true });
  });
  await screen.findByText('heart 4');
  expect(new Set(takeRenderedCodes())).toEqual(new Set(['4', '5', '6', '7']));

  await act(async () => {
    store.dispatch({ type: 'FAVORITES__FORCE_UPDATE', data: { productCodes: { 2: '2' } } });
  });
  expect(takeRenderedCodes()).toEqual(['2']);
});

test('a list that failed to load shows the reason and can be retried', async () => {
  let isOffline = true;
  await openList(() => (isOffline ? Object.assign(new Error(), { uiMessage: 'No connection.' }) : createPage(0)));
  expect(await screen.findByText('No connection.')).toBeTruthy();
  isOffline = false;
  await userEvent.setup().press(screen.getByRole('button', { name: 'try again' }));
  expect(await screen.findByText('heart 0')).toBeTruthy();
  expect(screen.getByRole('heading', { name: 'Jeans (12)' })).toBeTruthy();
});

test('if the next page cannot be loaded, an error popup opens, and only scrolling back to the last row retries', async () => {
  const pages: unknown[] = [];
  await openList(({ currentPage = 0 }) => {
    pages.push(currentPage);
    return pages.length === 2 ? Object.assign(new Error(), { uiMessage: 'No connection.' }) : createPage(currentPage);
  });
  await fireEvent(await screen.findByText('heart 3'), 'endReached', { distanceFromEnd: 1 });
  expect(await screen.findByText('No connection.')).toBeTruthy();
  await fireEvent.press(screen.getByText('CONTINUE'));
  const scrollTo = async (viewableItems: object[], changed: object[]) =>
    fireEvent(await screen.findByText('heart 3'), 'viewableItemsChanged', { viewableItems, changed });
  await scrollTo([{ index: 0 }, { index: 1 }], [{ index: 0, isViewable: true }]);
  expect(pages).toEqual([0, 1]);
  await scrollTo([{ index: 0 }], [{ index: 1, isViewable: false }]);
  await scrollTo([{ index: 0 }, { index: 1 }], [{ index: 1, isViewable: true }]);
  expect(await screen.findByText('heart 4')).toBeTruthy();
  expect(pages).toEqual([0, 1, 1]);
});

test('a category that no longer exists shows no retry button, because a retry cannot help', async () => {
  await openList(() => Object.assign(new Error(), { responseStatus: 404, errorType: 'InvalidIdentifier' }));
  expect(await screen.findByText('This collection has ended.')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'try again' })).toBeNull();
});

test('submitting a barcode number twice looks it up only once', async () => {
  let answer = (_product: object) => {};
  const fetchProductByUPC = jest.fn(() => new Promise((resolve) => (answer = resolve)));
  const product = { fetchProductByUPC, fetchProductList: () => createPage(0) };
  await renderScreen('ProductListScreen', { isSearchMode: true, isStoreMode: true }, { replies: { product } });
  const field = await screen.findByRole('searchbox');
  await fireEvent.changeText(field, '0123');
  // Does not wait for the lookup, so that the second submit happens during the first one.
  const submit = () => act(async () => void field.props.onSubmitEditing());
  await submit();
  await submit();
  await act(async () => answer({}));
  expect(await screen.findByText('heart 0')).toBeTruthy();
  expect(fetchProductByUPC).toHaveBeenCalledTimes(1);
});

test('the list shows current prices when the shopper returns to the app after some hours, or changes the language', async () => {
  let price = '$60.00';
  const priced = () => {
    const list = createPage(0);
    return { ...list, products: list.products.map((product) => ({ ...product, price: createPrice(price) })) };
  };
  const fetchList = jest.fn(priced);
  await openList(fetchList);
  expect(await screen.findAllByText('$60.00')).toHaveLength(pageSize);
  const comeBack = () =>
    act(async () => {
      for (const status of ['background', 'active']) stage.emit('device', 'appState', status);
    });
  price = '$80.00';
  await comeBack();
  expect(fetchList).toHaveBeenCalledTimes(1);
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 3 * 3_600_000);
  await comeBack();
  now.mockRestore();
  expect(await screen.findAllByText('$80.00')).toHaveLength(pageSize);

  price = '80,00 $';
  await act(async () => tr.setLocale('fr-CA'));
  expect(await screen.findAllByText('80,00 $')).toHaveLength(pageSize);
  await act(async () => tr.setLocale('en-US'));
});

test('filters that are removed quickly one after another stay removed, even if one is tapped twice', async () => {
  const keywordOf = (colours: string[]) => [':relevance', ...colours.map((name) => `color:${name}`)].join(':');
  const filteredBy = (selectedColours: string[]) => ({
    ...createPage(0),
    currentQuery: { query: { value: keywordOf(selectedColours) }, url: '' },
    facets: [
      {
        code: 'color',
        name: 'Color',
        values: ['Blue', 'Black', 'Red'].map((name) => {
          const selected = selectedColours.includes(name);
          const value = keywordOf(
            selected ? selectedColours.filter((colour) => colour !== name) : [...selectedColours, name],
          );
          return { code: name, name, selected, query: { query: { value }, url: '' } };
        }),
      },
    ],
  });
  await openList(({ keyword = '' }) =>
    filteredBy(['Blue', 'Black', 'Red'].filter((name) => !keyword || String(keyword).includes(name))),
  );
  const remove = await screen.findAllByRole('button', { name: /^remove (Blue|Black)$/i });
  await act(async () => {
    for (const button of [...remove, ...remove]) button.props.onClick({ stopPropagation() {} });
  });
  expect(screen.getAllByRole('button', { name: /^remove/i })).toHaveLength(1);
  expect(screen.getByRole('button', { name: /^remove Red$/i })).toBeTruthy();
});

test('if the preferred store has none of the listed products, the notice names that store and not the pickup store of the bag', async () => {
  const bopis = { deliveryMode: { code: 'bopis' }, deliveryPointOfService: { name: '8', displayName: 'Mission' } };
  await renderScreen('ProductListScreen', { query: { categoryId: 'jeans', keyword: ':relevance:color:Blue' } }, {
    state: {
      category: { selectedOutOfStockStoreSelected: true },
      shopTheStore: { data: { preferredStore: { storeId: '7', displayName: 'Market Street' } } },
      cart: { data: { entries: [bopis] } },
      baseStore: { data: { features: [{ feature: 'app_bopis', enabled: true }] } },
    },
    replies: { product: { fetchProductList: () => createPage(0) } },
  } as never);
  expect(await screen.findByText(/items for pickup for Jeans at Market Street/)).toBeTruthy();
});

test('if a search redirects to a page that cannot be loaded, the search results are shown instead', async () => {
  const fetchList = async ({ categoryId }: { categoryId?: string }) => {
    if (categoryId) throw new Error('Network Error');
    return { ...createPage(0), categoryCode: undefined, keywordRedirectUrl: '/c/sale' };
  };
  const query = { keyword: 'sale', currentPage: 0 };
  await renderScreen('ProductListScreen', { query }, {
    replies: { product: { fetchProductList: fetchList } },
  } as never);
  expect(await screen.findByText('heart 0')).toBeTruthy();
  expect(screen.queryByText(/COULD NOT FIND/)).toBeNull();
});

test.each([
  ['vka_local', 'vell_clothing_men'],
  ['merak_local', 'Men'],
])('%s: after a search without results, "shop men" opens the category for men', async (name, category) => {
  enterEnvironment(name);
  const fetchList = jest.fn(({ categoryId }: ProductListQuery) => ({
    ...createPage(0),
    ...(!categoryId && { products: [] }),
  }));
  await renderScreen('ProductListScreen', { query: { keyword: 'xyz', currentPage: 0 } }, {
    replies: { product: { fetchProductList: fetchList } },
  } as never);
  await userEvent.setup().press(await screen.findByRole('button', { name: 'shop men' }));
  expect(await screen.findByText('heart 0')).toBeTruthy();
  expect(fetchList).toHaveBeenLastCalledWith(expect.objectContaining({ categoryId: category }));
  enterEnvironment('vka_local');
});

test('"Clear all" restores the filters that the list was opened with', async () => {
  const query = { categoryId: 'jeans', keyword: ':relevance:color:Blue', currentPage: 0 };
  const values = [{ code: 'Blue', name: 'Blue', selected: true, query: { query: { value: '' }, url: '' } }];
  const fetchProductList = jest.fn(() => ({ ...createPage(0), facets: [{ code: 'color', name: 'Color', values }] }));
  await renderScreen('ProductListScreen', { query }, { replies: { product: { fetchProductList } } } as never);
  await fireEvent.press(await screen.findByText('Clear all'));
  expect(fetchProductList).toHaveBeenCalledTimes(2);
  expect(fetchProductList).toHaveBeenLastCalledWith(expect.objectContaining({ keyword: query.keyword }));
});

test('India: a search suggestion opens the category with that name', async () => {
  enterEnvironment('merak_local');
  const fetchProductList = jest.fn(() => createPage(0));
  const fetchSuggestedSearch = { suggestions: [{ value: 'Men Jeans' }] };
  await renderScreen('ProductListScreen', {}, {
    replies: { product: { fetchProductList, fetchSuggestedSearch, fetchTopSearches: { mostSearched: ['hat'] } } },
  } as never);
  await screen.findByText('hat');
  await fireEvent.changeText(await screen.findByRole('searchbox'), 'jea');
  await screen.findByText('Men Jeans');
  // The suggestions cover the top searches, so screen readers must skip the top searches.
  expect(screen.queryByText('hat')).toBeNull();
  await fireEvent.press(screen.getByText('Men Jeans'));
  expect(await screen.findByText('heart 0')).toBeTruthy();
  expect(fetchProductList).toHaveBeenCalledWith(expect.objectContaining({ categoryId: 'Men Jeans' }));
  enterEnvironment('vka_local');
});

test.each([
  ['vka_local', 'SortFilterModalScreen'],
  ['merak_local', 'SortFilterModalMERAKScreen'],
])('%s: the filter button opens %s', async (environment, name) => {
  enterEnvironment(environment);
  const showModal = jest.spyOn(navigation, 'showModal').mockResolvedValue('');
  await renderScreen('ProductListScreen', { query: { categoryId: 'jeans', currentPage: 0 } }, {
    replies: { product: { fetchProductList: () => createPage(0) } },
  } as never);
  await fireEvent.press(await screen.findByLabelText(tr.string(trKeys.ImageAltText.FILTER_PRODUCTS)));
  expect(JSON.stringify(showModal.mock.calls)).toContain(`"name":"${name}"`);
  showModal.mockRestore();
  enterEnvironment('vka_local');
});
