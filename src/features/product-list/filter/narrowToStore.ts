import { VellsClient } from '@/core/client';
import type { ProductListQuery } from '@/data/product';
import { actionCreators, type Dispatch } from '@/store';
import { currentList } from '../list/useProductList';
import { inStore } from '../model/pickup';
import { firstPageQuery } from '../model/query';

/**
 * Shows what a store has of a list. If it has nothing, shoppers in the United States get the whole list again, with a
 * notice that these products can only be shipped.
 */
export async function narrowToStore(
  dispatch: Dispatch,
  listId: string,
  storeId: string | undefined,
  reload: (query: ProductListQuery) => Promise<unknown>,
) {
  const searchFor = (id?: string) => {
    const list = currentList(listId);
    return reload(firstPageQuery(list, inStore(list.currentQuery?.query.value, id)));
  };
  await searchFor(storeId);
  const { currentQuery, pagination } = currentList(listId);
  // After a failure the list is what it was.
  const isAnswered = storeId !== undefined && currentQuery?.query.value.endsWith(`:${storeId}`);
  const isAmerican = VellsClient.getInstance().getAppCountry() === 'US';
  const hasNothing = isAmerican && isAnswered === true && pagination?.totalResults === 0;
  actionCreators.category.setOutOfStockStoreSelected(dispatch, hasNothing);
  if (hasNothing) await searchFor();
}
