import { actionCreators, hashData, hashDataUpdateStatus } from '@/store';
import { withStore } from '@/store/testing';
import { getNextPageQuery } from './model/paging';
import { getFirstPageQuery } from './model/query';
import { fetchProductList, isCancelled, isLoading } from './requests';

const { dispatch, getState } = withStore();
const listId = 'Component1';
const getList = () => hashData(getState(), 'productListHash', listId);
const getQueryForBlue = () => {
  const colours = getList().facets?.find(({ code }) => code === 'color')?.values;
  return colours?.find(({ name }) => name === 'Blue')?.query.query.value;
};

test('a page that is still loading is dropped if the list is filtered in the meantime', async () => {
  actionCreators.productListHash.initItem(dispatch, listId);
  await fetchProductList(dispatch, listId, { categoryId: 'men_jeans', currentPage: 0 });
  expect(isLoading(listId)).toBe(false);

  const more = fetchProductList(dispatch, listId, getNextPageQuery(getList()) ?? {}, { loadMoreMode: true });
  const isDropped = more.then(() => false, isCancelled);
  const filtered = fetchProductList(dispatch, listId, getFirstPageQuery(getList(), getQueryForBlue()));
  expect(isLoading(listId)).toBe(true);

  expect(await isDropped).toBe(true);
  const { products } = await filtered;
  expect(getList().products?.map(({ code }) => code)).toEqual(products.map(({ code }) => code));
  expect(new Set(products.map(({ colorGroup }) => colorGroup))).toEqual(new Set(['Blue']));
  expect(hashDataUpdateStatus(getState(), 'productListHash', listId).hasPendingRequest).toBe(false);
});
