import { useEffect, useEffectEvent, useState } from 'react';
import type { VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import type { ProductListQuery } from '@/data/product';
import { useTr } from '@/i18n';
import { actionCreators, getState, hashData, hashDataUpdateStatus, useAppDispatch, useAppSelector } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { useVisits } from '@/ui/screen';
import { trackProductListViewed } from '../analytics';
import { getNextPageQuery } from '../model/paging';
import { getFirstPageQuery } from '../model/query';
import { cancelListRequests, fetchProductList, isCancelled, isLoading, queueListChange, reloadList } from '../requests';

export const getCurrentList = (listId: string) => hashData(getState(), 'productListHash', listId);

/**
 * After this time, a list is reloaded when the shopper returns to it. The time is longer than for product pages,
 * because a reload of a list loses the scroll position.
 */
const maxListAge = 60 * 60_000;

type CurrentList = ReturnType<typeof getCurrentList>;
type LoadCallbacks = { onLoaded: () => void; onFailed?: () => void };

/** Loads the products of a list page by page. */
export function useProductList(
  listId: string,
  query: ProductListQuery | undefined,
  { onLoaded, onFailed }: LoadCallbacks,
) {
  const dispatch = useAppDispatch();
  const list = useAppSelector((state) => hashData(state, 'productListHash', listId));
  const status = useAppSelector((state) => hashDataUpdateStatus(state, 'productListHash', listId));
  const [startFailure, setStartFailure] = useState<VellsException>();
  const { visits, isInView } = useVisits(listId);

  const loadFirstPage = () => {
    if (!query) return;
    setStartFailure(undefined);
    fetchProductList(dispatch, listId, query).then(
      () => {
        trackProductListViewed(getCurrentList(listId));
        onLoaded();
      },
      (error: VellsException) => {
        if (isCancelled(error)) return;
        setStartFailure(error);
        onFailed?.();
      },
    );
  };

  const loadMore = () => {
    const next = getNextPageQuery(getCurrentList(listId));
    if (!next || isLoading(listId)) return;
    fetchProductList(dispatch, listId, next, { loadMoreMode: true }).then(
      () => trackProductListViewed(getCurrentList(listId)),
      (error: VellsException) => {
        if (!isCancelled(error) && isInView()) showErrorPopup(error);
      },
    );
  };

  /**
   * Changes the search of the list. `queryAfter` gets the current list and returns its next query, or nothing if the
   * list stays as it is.
   */
  const change = (queryAfter: (list: CurrentList) => ProductListQuery | undefined) =>
    queueListChange(listId, () => {
      const query = queryAfter(getCurrentList(listId));
      return query && reloadList(dispatch, listId, query);
    });

  const locale = useTr().currentLocale();
  /** `locale` is the language of the loaded products. `turn` counts the reloads of outdated products. */
  const [reading, setReading] = useState({ locale, turn: 0 });
  const reloadIfOutdated = useEffectEvent(() => {
    const isOutdated = reading.locale !== locale || Date.now() - (status.dataUpdatedAt ?? 0) > maxListAge;
    if (!status.initialDataReady || !isOutdated || isLoading(listId)) return;
    // If the reload fails, the old products stay visible, so no error is shown.
    fetchProductList(dispatch, listId, getFirstPageQuery(list, list.currentQuery?.query.value)).then(
      () => setReading({ locale, turn: reading.turn + 1 }),
      ignore,
    );
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: checks the age of the data again at each visit
  useEffect(() => reloadIfOutdated(), [visits, locale]);

  const loadOnMount = useEffectEvent(loadFirstPage);
  useEffect(() => {
    actionCreators.productListHash.initItem(dispatch, listId);
    loadOnMount();
    return () => cancelListRequests(listId);
  }, [dispatch, listId]);

  return {
    list,
    /** Changes when outdated products have been reloaded, so that the list starts at the top again. */
    turn: reading.turn,
    isReady: status.initialDataReady === true,
    isPending: status.hasPendingRequest === true,
    startFailure,
    loadFirstPage,
    loadMore,
    change,
  };
}
