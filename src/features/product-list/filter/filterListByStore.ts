import { VellsClient } from '@/core/client';
import type { ProductListQuery } from '@/data/product';
import { actionCreators, type Dispatch } from '@/store';
import { getCurrentList } from '../list/useProductList';
import { getFirstPageQuery } from '../model/query';
import { setStoreFilter } from '../model/storeFilter';

/**
 * Filters a list by the stock of a store. In the United States, the filter is removed again if the store has none of
 * the listed products. A notice then says that these products can only be shipped.
 */
export async function filterListByStore(
  dispatch: Dispatch,
  listId: string,
  storeId: string | undefined,
  reload: (query: ProductListQuery) => Promise<unknown>,
) {
  const searchFor = (id?: string) => {
    const list = getCurrentList(listId);
    return reload(getFirstPageQuery(list, setStoreFilter(list.currentQuery?.query.value, id)));
  };
  await searchFor(storeId);
  const { currentQuery, pagination } = getCurrentList(listId);
  // True if the request has succeeded: the search of the list now ends with this store. After a failure, the list keeps
  // its previous search.
  const isAnswered = storeId !== undefined && currentQuery?.query.value.endsWith(`:${storeId}`);
  const isAmerican = VellsClient.getInstance().getAppCountry() === 'US';
  const hasNothing = isAmerican && isAnswered === true && pagination?.totalResults === 0;
  actionCreators.category.setOutOfStockStoreSelected(dispatch, hasNothing);
  if (hasNothing) await searchFor();
}
