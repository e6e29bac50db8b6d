import { getCancelTokenSource } from '@/commerce/productList';
import { HttpClientErrorCodes } from '@/core/errors';
import type { ProductListQuery } from '@/data/product';
import type { CancelSource } from '@/platform/http';
import { createQueue } from '@/platform/queue';
import { actionCreators, chainActionCreators, type Dispatch, getState, hashDataUpdateStatus } from '@/store';
import { showErrorPopup } from '@/ui/popups';

/** By the list's id. */
const running = new Map<string, CancelSource>();

export const isCancelled = (error: unknown) =>
  (error as Partial<Error> | undefined)?.message === HttpClientErrorCodes.RequestCancelled;

export const isLoading = (listId: string) =>
  hashDataUpdateStatus(getState(), 'productListHash', listId).hasPendingRequest === true;

const cancelRequest = (listId: string) => running.get(listId)?.cancel(HttpClientErrorCodes.RequestCancelled);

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

/** By the list's id. */
const changes = new Map<string, ReturnType<typeof createQueue>>();

/**
 * A list is changed on its own screen and on that of its filters. Each change goes on from the search on show, so it
 * waits for the one before, which it would undo otherwise.
 */
export function changeList(listId: string, change: () => unknown): Promise<unknown> {
  const next = changes.get(listId) ?? createQueue();
  changes.set(listId, next);
  return next(() => (changes.get(listId) === next ? change() : undefined));
}

/** Shows a list from its first page on, under another search; the old products stay until the new ones are there. */
export const reloadList = (dispatch: Dispatch, listId: string, query: ProductListQuery) =>
  fetchProductList(dispatch, listId, query).catch((error: unknown) => {
    if (isCancelled(error)) return;
    // What waits would fail, too, and each would say so.
    changes.delete(listId);
    showErrorPopup(error);
  });

/** Nobody looks at the list any more, nor waits for what was still to be changed. */
export function leaveList(listId: string) {
  changes.delete(listId);
  cancelRequest(listId);
}
