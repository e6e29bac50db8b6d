import { actionCreators } from '../actions';
import { chainActionCreators } from '../chains';
import { withStore } from '../testing';

describe.each([['vke_local'], ['merak_local']] as const)('a guest in %s', (edition) => {
  const { dispatch, getState } = withStore(edition);
  const searches = [
    { categoryId: 'men_jeans' },
    { keyword: 'jeans' },
    { keyword: 'jeans:relevance:color:Blue' },
    { categoryId: 'men_jeans', keyword: ':relevance:color:Blue', currentPage: 1 },
  ];

  test('sees navigation, feed and size guide', async () => {
    const { cms } = chainActionCreators();
    await Promise.all([cms.fetchNavigation(dispatch), cms.fetchDiscover(dispatch), cms.fetchSizeGuide(dispatch)]);
    const { navigationDetail, discoverDetail, sizeGuideDetail } = getState().cms.data;
    for (const content of [navigationDetail, discoverDetail, sizeGuideDetail])
      expect(content?.entries).not.toHaveLength(0);
  });

  test.each(searches)('finds jeans by %j', async (query) => {
    actionCreators.productListHash.initItem(dispatch, 'found');
    await chainActionCreators().productListHash.fetchProductList(dispatch, 'found', query);
    const list = getState().productListHash.found?.data;
    expect(list?.products).not.toHaveLength(0);
    for (const { name } of list?.products ?? []) expect(name).toContain('Jeans');
    const selectedValues = list?.facets?.flatMap(({ values }) => values.filter(({ selected }) => selected));
    expect(selectedValues?.map(({ name }) => name)).toEqual(query.keyword?.includes('Blue') ? ['Blue'] : []);
  });

  test('sees a product with its reviews and stock', async () => {
    const { inventory, productHash, productReviewsHash } = chainActionCreators();
    const code = getState().productListHash.found?.data.products?.[0]?.code ?? '';
    for (const slice of ['inventory', 'productHash', 'productReviewsHash'] as const)
      actionCreators[slice].initItem(dispatch, code);
    const product = await productHash.fetchProduct(dispatch, code, code);
    expect(product).toMatchObject({ code, swatches: expect.arrayContaining([expect.objectContaining({ code })]) });
    expect((await productReviewsHash.fetchProductReviews(dispatch, code, code)).reviews).not.toHaveLength(0);
    expect((await inventory.fetchInventory(dispatch, code, code)).inventoryItems).not.toHaveLength(0);
  });
});
