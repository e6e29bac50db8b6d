import { getCancelTokenSource } from '@/commerce/productList';
import { HttpClientErrorCodes } from '@/core/errors';
import type { ProductListQuery } from '@/data/product';
import type { CancelSource } from '@/platform/http';
import { actionCreators, chainActionCreators, type Dispatch, getState, hashDataUpdateStatus } from '@/store';

/** By the list's id. */
const running = new Map<string, CancelSource>();

export const isCancelled = (error: unknown) =>
  (error as Partial<Error> | undefined)?.message === HttpClientErrorCodes.RequestCancelled;

export const isLoading = (listId: string) =>
  hashDataUpdateStatus(getState(), 'productListHash', listId).hasPendingRequest === true;

export const cancelRequest = (listId: string) => running.get(listId)?.cancel(HttpClientErrorCodes.RequestCancelled);

/** Lists are no longer narrowed down to what a store has. */
export function forgetStoreFilter(dispatch: Dispatch) {
  const { setOutOfStockStoreSelected, setPickupInStoreFacet, setFilterQuery } = actionCreators.category;
  setOutOfStockStoreSelected(dispatch, false);
  setPickupInStoreFacet(dispatch, undefined);
  setFilterQuery(dispatch, undefined);
}

/**
 * The one way to products for a list. What is asked for later ends what is still on its way, so that a page never lands in
 * a list that has been filtered or sorted meanwhile.
 */
export function fetchProductList(
  dispatch: Dispatch,
  listId: string,
  query: ProductListQuery,
  options?: { loadMoreMode?: boolean },
) {
  cancelRequest(listId);
  const source = getCancelTokenSource();
  running.set(listId, source);
  const request = { ...query, requestCancelToken: source.token };
  return chainActionCreators()
    .productListHash.fetchProductList(dispatch, listId, request, options)
    .finally(() => {
      if (running.get(listId) === source) running.delete(listId);
    });
}
