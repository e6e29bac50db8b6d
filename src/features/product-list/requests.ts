import { getCancelTokenSource } from '@/commerce/productList';
import { HttpClientErrorCodes } from '@/core/errors';
import type { ProductListQuery } from '@/data/product';
import type { CancelSource } from '@/platform/http';
import { createQueue } from '@/platform/queue';
import { actionCreators, chainActionCreators, type Dispatch, getState, hashDataUpdateStatus } from '@/store';
import { showErrorPopup } from '@/ui/popups';

/** The running request of each list, by list id. */
const runningRequests = new Map<string, CancelSource>();

export const isCancelled = (error: unknown) =>
  (error as Partial<Error> | undefined)?.message === HttpClientErrorCodes.RequestCancelled;

export const isLoading = (listId: string) =>
  hashDataUpdateStatus(getState(), 'productListHash', listId).hasPendingRequest === true;

const cancelRequest = (listId: string) => runningRequests.get(listId)?.cancel(HttpClientErrorCodes.RequestCancelled);

/** Resets the store filter, which all lists share. */
export function resetStoreFilter(dispatch: Dispatch) {
  const { setOutOfStockStoreSelected, setPickupInStoreFacet, setFilterQuery } = actionCreators.category;
  setOutOfStockStoreSelected(dispatch, false);
  setPickupInStoreFacet(dispatch, undefined);
  setFilterQuery(dispatch, undefined);
}

/**
 * Loads products into the list of a screen. The list and its filters must use this function for all requests: a new
 * request cancels the previous one, so that a late page never ends up in a list that was filtered or sorted in the
 * meantime.
 */
export function fetchProductList(
  dispatch: Dispatch,
  listId: string,
  query: ProductListQuery,
  options?: { loadMoreMode?: boolean },
) {
  cancelRequest(listId);
  const source = getCancelTokenSource();
  runningRequests.set(listId, source);
  const request = { ...query, requestCancelToken: source.token };
  return chainActionCreators()
    .productListHash.fetchProductList(dispatch, listId, request, options)
    .finally(() => {
      if (runningRequests.get(listId) === source) runningRequests.delete(listId);
    });
}

/** The queue of filter and sort changes of each list, by list id. */
const changeQueues = new Map<string, ReturnType<typeof createQueue>>();

/**
 * Runs the filter and sort changes of a list one at a time, including those from the filter screen. Each change starts
 * from the search of the loaded list, so the second of two changes at once would undo the first.
 */
export function queueListChange(listId: string, change: () => unknown): Promise<unknown> {
  const next = changeQueues.get(listId) ?? createQueue();
  changeQueues.set(listId, next);
  return next(() => (changeQueues.get(listId) === next ? change() : undefined));
}

/** Loads the first page of another search. The old products stay visible until the new ones arrive. */
export const reloadList = (dispatch: Dispatch, listId: string, query: ProductListQuery) =>
  fetchProductList(dispatch, listId, query).catch((error: unknown) => {
    if (isCancelled(error)) return;
    // Drops the filter changes that are still waiting: they would probably fail too, and each would open an error
    // popup.
    changeQueues.delete(listId);
    showErrorPopup(error);
  });

/** Called when a list closes. Cancels its request and drops its waiting filter changes. */
export function cancelListRequests(listId: string) {
  changeQueues.delete(listId);
  cancelRequest(listId);
}
