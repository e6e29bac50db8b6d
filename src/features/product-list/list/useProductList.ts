import { useEffect, useEffectEvent, useState } from 'react';
import type { VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import type { ProductListQuery } from '@/data/product';
import { useTr } from '@/i18n';
import { inTurn } from '@/platform/inTurn';
import { actionCreators, getState, hashData, hashDataUpdateStatus, useAppDispatch, useAppSelector } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { useVisits } from '@/ui/screen';
import { trackProductListViewed } from '../analytics';
import { nextPageQuery } from '../model/paging';
import { firstPageQuery } from '../model/query';
import { cancelRequest, fetchProductList, isCancelled, isLoading } from '../requests';

export const currentList = (listId: string) => hashData(getState(), 'productListHash', listId);

/** For so long a list keeps its place, whatever has become of prices and stock. A product's own page asks sooner. */
const lifetime = 60 * 60_000;

type Listed = ReturnType<typeof currentList>;
type Ends = { onLoaded: () => void; onFailed?: () => void };

/** The products of one list, page after page, and what went wrong on the way. */
export function useProductList(listId: string, query: ProductListQuery | undefined, { onLoaded, onFailed }: Ends) {
  const dispatch = useAppDispatch();
  const list = useAppSelector((state) => hashData(state, 'productListHash', listId));
  const status = useAppSelector((state) => hashDataUpdateStatus(state, 'productListHash', listId));
  const [startFailure, setStartFailure] = useState<VellsException>();
  const [pageFailure, setPageFailure] = useState<VellsException>();

  const isNews = (error: unknown) => !isCancelled(error);

  const start = () => {
    if (!query) return;
    setStartFailure(undefined);
    fetchProductList(dispatch, listId, query).then(
      () => {
        trackProductListViewed(currentList(listId));
        onLoaded();
      },
      (error: VellsException) => {
        if (!isNews(error)) return;
        setStartFailure(error);
        onFailed?.();
      },
    );
  };

  const loadMore = () => {
    const next = nextPageQuery(currentList(listId));
    if (!next || isLoading(listId)) return;
    setPageFailure(undefined);
    fetchProductList(dispatch, listId, next, { loadMoreMode: true }).then(
      () => trackProductListViewed(currentList(listId)),
      (error: VellsException) => {
        if (isNews(error)) setPageFailure(error);
      },
    );
  };

  /** After a failure the end of the list is no wish for more: it would ask without end. */
  const reachEnd = () => {
    if (!pageFailure) loadMore();
  };

  const [next] = useState(inTurn);
  /**
   * From the first page again, under the search that follows from the one on show; the old products stay until the new
   * ones are there. Each change waits for the one before, which it would undo otherwise.
   */
  const change = (queryAfter: (list: Listed) => ProductListQuery | undefined) =>
    next(async () => {
      const query = queryAfter(currentList(listId));
      if (!query) return;
      setPageFailure(undefined);
      await fetchProductList(dispatch, listId, query).catch((error: unknown) => {
        if (isNews(error)) showErrorPopup(error);
      });
    });

  const locale = useTr().currentLocale();
  const { visits } = useVisits(listId);
  /** The language that the list is written in, and how often it has been read anew. */
  const [reading, setReading] = useState({ locale, turn: 0 });
  const lookAgain = useEffectEvent(() => {
    const isOutdated = reading.locale !== locale || Date.now() - (status.dataUpdatedAt ?? 0) > lifetime;
    if (!status.initialDataReady || !isOutdated || isLoading(listId)) return;
    // What can't be read anew stays as it is.
    fetchProductList(dispatch, listId, firstPageQuery(list, list.currentQuery?.query.value)).then(
      () => setReading({ locale, turn: reading.turn + 1 }),
      ignore,
    );
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each visit may come hours after the last one
  useEffect(() => lookAgain(), [visits, locale]);

  const begin = useEffectEvent(start);
  useEffect(() => {
    actionCreators.productListHash.initItem(dispatch, listId);
    begin();
    return () => void cancelRequest(listId);
  }, [dispatch, listId]);

  return {
    list,
    /** Another one once the list begins anew at its top. */
    turn: reading.turn,
    isReady: status.initialDataReady === true,
    isPending: status.hasPendingRequest === true,
    startFailure,
    pageFailure,
    start,
    loadMore,
    reachEnd,
    change,
  };
}
