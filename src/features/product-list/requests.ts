import { getCancelTokenSource } from '@/commerce/productList';
import { HttpClientErrorCodes } from '@/core/errors';
import type { ProductListQuery } from '@/data/product';
import type { CancelSource } from '@/platform/http';
import { actionCreators, chainActionCreators, type Dispatch, getState, hashDataUpdateStatus } from '@/store';

type Running = { source: CancelSource; over: Promise<unknown>; isWaiting: boolean };

/** By the list's id. */
const running = new Map<string, Running>();

export const isCancelled = (error: unknown) =>
  (error as Partial<Error> | undefined)?.message === HttpClientErrorCodes.RequestCancelled;

export const isLoading = (listId: string) =>
  running.get(listId)?.isWaiting ||
  hashDataUpdateStatus(getState(), 'productListHash', listId).hasPendingRequest === true;

export const cancelRequest = (listId: string) =>
  running.get(listId)?.source.cancel(HttpClientErrorCodes.RequestCancelled);

/** Lists are no longer narrowed down to what a store has. */
export function forgetStoreFilter(dispatch: Dispatch) {
  const { setOutOfStockStoreSelected, setPickupInStoreFacet, setFilterQuery } = actionCreators.category;
  setOutOfStockStoreSelected(dispatch, false);
  setPickupInStoreFacet(dispatch, undefined);
  setFilterQuery(dispatch, undefined);
}

/**
 * The one way to products for a list. It waits for one answer at a time: what is asked for later takes the place of
 * what is still on its way, so that a page never lands in a list that has been filtered or sorted meanwhile.
 */
export function fetchProductList(
  dispatch: Dispatch,
  listId: string,
  query: ProductListQuery,
  options?: { loadMoreMode?: boolean },
) {
  cancelRequest(listId);
  const earlier = running.get(listId);
  const source = getCancelTokenSource();
  const send = async () => {
    await earlier?.over;
    own.isWaiting = false;
    const request = { ...query, requestCancelToken: source.token };
    return chainActionCreators().productListHash.fetchProductList(dispatch, listId, request, options);
  };
  const own: Running = { source, over: Promise.resolve(), isWaiting: true };
  running.set(listId, own);
  const answer = send();
  const forget = () => {
    if (running.get(listId) === own) running.delete(listId);
  };
  own.over = answer.then(forget, forget);
  return answer;
}
