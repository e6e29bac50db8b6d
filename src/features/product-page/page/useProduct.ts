import { useEffect, useEffectEvent, useState } from 'react';
import { extractPC9FromProductId } from '@/commerce/sizes';
import type { VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navDismissOrPop } from '@/core/navigation';
import { useRedirectReport } from '@/features/product-list';
import { tr } from '@/i18n';
import { actionCreators, chainActionCreators, getState, type RootState, useAppDispatch, useAppSelector } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import type { useVisits } from '@/ui/screen';
import { trackPdpScreenview } from '../analytics';
import { applyAdvanceOrderRule, type PageProduct } from '../model/product';
import type { EditionRules } from '../rules';
import type { PageProps } from '../types';

/** Finds the product in a loaded list, so that the page can show it while the full product is loading. */
const findProductInLists = ({ productListHash }: RootState, code: string) =>
  Object.values(productListHash)
    .flatMap(({ data }) => data.products ?? [])
    .find((product) => product.code === code);

/** After this time, a product is reloaded when the shopper returns to its page, because its price may have changed. */
const maxProductAge = 5 * 60_000;

/**
 * Loads the product of a page, and its other colours. Several product pages can be open at once, so the state has an
 * entry for each page.
 */
export function useProduct(
  { componentId, productId, fromRedirect, onFinished, navTransitionType }: PageProps,
  { acceptsAdvanceOrders }: EditionRules,
  { visits, isInView }: Pick<ReturnType<typeof useVisits>, 'visits' | 'isInView'>,
) {
  const dispatch = useAppDispatch();
  const data = useAppSelector(({ productHash }) => productHash[componentId]?.data);
  const isPending = useAppSelector(({ productHash }) => productHash[componentId]?.hasPendingRequest ?? true);
  /** The code with which the visible product was opened. It may include a size. */
  const [shownId, setShownId] = useState(productId);
  const [failure, setFailure] = useState<VellsException>();
  const [tile] = useState(() => findProductInLists(getState(), extractPC9FromProductId(productId)));
  const product = data?.code ? applyAdvanceOrderRule(data as PageProduct, acceptsAdvanceOrders) : undefined;

  const report = useRedirectReport({ componentId, fromRedirect, onFinished });

  /**
   * Requests the product by the code of its colour, because the size may no longer exist, for example if it comes from
   * an old order.
   */
  const fetchProduct = (code: string) =>
    chainActionCreators().productHash.fetchProduct(dispatch, componentId, extractPC9FromProductId(code));

  async function load(code: string) {
    setFailure(undefined);
    try {
      const loaded = await fetchProduct(code);
      setShownId(code);
      trackPdpScreenview(loaded);
      report(true);
    } catch (error) {
      // If another colour cannot be loaded, the page keeps the old one. The error popup only opens if the shopper still
      // sees the page.
      if (hasLoadedProduct(componentId)) return void (isInView() && showErrorPopup(error));
      report(false);
      if (!fromRedirect) setFailure(error as VellsException);
    }
  }

  const loadOnMount = useEffectEvent(() => load(productId));
  useEffect(() => {
    actionCreators.productHash.initItem(dispatch, componentId);
    loadOnMount();
    return () => void actionCreators.productHash.removeItem(dispatch, componentId);
  }, [dispatch, componentId]);

  /** If the reload fails, the old product stays visible. */
  const refresh = () => fetchProduct(shownId).catch(ignore);
  const reloadIfOutdated = useEffectEvent(() => {
    const age = Date.now() - (getState().productHash[componentId]?.dataUpdatedAt ?? 0);
    if (product && !isPending && age > maxProductAge) void refresh();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: checks the age of the data again at each visit
  useEffect(() => reloadIfOutdated(), [visits]);

  const handleLocaleChange = useEffectEvent((locale: string) => {
    const currentCountry = getState().baseStore.data.country?.isocode?.toUpperCase();
    // The locale "en" has no country. It means that the shopper has switched to English, but is still in the same
    // country.
    const country = locale.split('-')[1]?.toUpperCase() ?? currentCountry;
    if (country === currentCountry) load(shownId);
    else navDismissOrPop({ componentId, navTransitionType }).catch(ignore);
  });
  useEffect(() => {
    const changed = (locale: string) => handleLocaleChange(locale);
    tr.addLocaleListener(changed);
    return () => tr.removeLocaleListener(changed);
  }, []);

  return { product, tile, shownId, isPending, failure, load, refresh, retry: () => load(productId) };
}

const hasLoadedProduct = (componentId: string) => Boolean(getState().productHash[componentId]?.data.code);
