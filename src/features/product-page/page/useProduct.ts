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
import { asSold, type PageProduct } from '../model/product';
import type { Rules } from '../rules';
import type { PageProps } from '../types';

/** What a list has already loaded of the product is drawn while the rest is on its way. */
const findInLists = ({ productListHash }: RootState, code: string) =>
  Object.values(productListHash)
    .flatMap(({ data }) => data.products ?? [])
    .find((product) => product.code === code);

/** For so long nobody asks whether it still costs the same. */
const lifetime = 5 * 60_000;

/** The product of the page and its changes of colour. Several pages can be open, each with an entry of its own. */
export function useProduct(
  { componentId, productId, fromRedirect, onFinished, navTransitionType }: PageProps,
  { ordersAhead }: Rules,
  { visits, isInView }: Pick<ReturnType<typeof useVisits>, 'visits' | 'isInView'>,
) {
  const dispatch = useAppDispatch();
  const data = useAppSelector(({ productHash }) => productHash[componentId]?.data);
  const isPending = useAppSelector(({ productHash }) => productHash[componentId]?.hasPendingRequest ?? true);
  /** The code that the product on show was asked for by. */
  const [shownId, setShownId] = useState(productId);
  const [failure, setFailure] = useState<VellsException>();
  const [known] = useState(() => findInLists(getState(), extractPC9FromProductId(productId)));
  const product = data?.code ? asSold(data as PageProduct, ordersAhead) : undefined;

  const report = useRedirectReport({ componentId, fromRedirect, onFinished });

  /** By its colour: a size that is made no more, such as one in an old order, leads to those that are. */
  const read = (code: string) =>
    chainActionCreators().productHash.fetchProduct(dispatch, componentId, extractPC9FromProductId(code));

  async function load(code: string) {
    setFailure(undefined);
    try {
      const loaded = await read(code);
      setShownId(code);
      trackPdpScreenview(loaded);
      report(true);
    } catch (error) {
      // Whoever has gone on finds the page as he left it.
      if (hashHasProduct(componentId)) return void (isInView() && showErrorPopup(error));
      report(false);
      if (!fromRedirect) setFailure(error as VellsException);
    }
  }

  const begin = useEffectEvent(() => load(productId));
  useEffect(() => {
    actionCreators.productHash.initItem(dispatch, componentId);
    begin();
    return () => void actionCreators.productHash.removeItem(dispatch, componentId);
  }, [dispatch, componentId]);

  /** What can't be read anew stays as it is. */
  const refresh = () => read(shownId).catch(ignore);
  const lookAgain = useEffectEvent(() => {
    const age = Date.now() - (getState().productHash[componentId]?.dataUpdatedAt ?? 0);
    if (product && !isPending && age > lifetime) void refresh();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each visit may come hours after the last one
  useEffect(() => lookAgain(), [visits]);

  const follow = useEffectEvent((locale: string) => {
    const here = getState().baseStore.data.country?.isocode?.toUpperCase();
    // English names no country where it is not the country's own language.
    const country = locale.split('-')[1]?.toUpperCase() ?? here;
    if (country === here) load(shownId);
    else navDismissOrPop({ componentId, navTransitionType }).catch(ignore);
  });
  useEffect(() => {
    const changed = (locale: string) => follow(locale);
    tr.addLocaleListener(changed);
    return () => tr.removeLocaleListener(changed);
  }, []);

  return { product, known, shownId, isPending, failure, load, refresh, retry: () => load(productId) };
}

const hashHasProduct = (componentId: string) => Boolean(getState().productHash[componentId]?.data.code);
