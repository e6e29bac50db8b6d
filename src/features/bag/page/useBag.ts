import { useEffect, useEffectEvent, useState } from 'react';
import { convertCartObjectToStoreDetails } from '@/commerce/stores/records';
import { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { useSingleFlight } from '@/core/waiting';
import { trKeys, useTr } from '@/i18n';
import { appState } from '@/platform/device';
import { chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { clearAbandonment } from '@/store/abandonment';
import { showErrorPopup } from '@/ui/popups';
import { ToastNotification } from '@/ui/toast';
import { sendAnalyticsForCart, trackCartScreen, trackCartView } from '../analytics';
import type { CartPageProps } from '../CartPage';
import { bagEdition } from '../editions';
import { isSameBag, readBag } from '../model/bag';
import { clearWalletErrors } from './pay';
import { useBagVisit } from './useBagVisit';
import { usePromotionToasts } from './usePromotionToasts';
import { useStockCheck } from './useStockCheck';

function sendVisitEvents() {
  const { cart, user } = getState();
  const { groups, visitEvents } = bagEdition();
  const { entries = [] } = cart.data;
  if (visitEvents.includes('view')) {
    trackCartScreen(entries, { ...cart.data, loyaltyCustomer: user.data.loyaltyCustomer });
    trackCartView(entries);
  }
  if (!visitEvents.includes('ways')) return;
  const store = convertCartObjectToStoreDetails(entries)?.displayName;
  for (const { name } of groups(entries)) sendAnalyticsForCart(name === 'pickup', store, entries);
}

/** Returns the bag from the app state, and reads it from the shop again at each visit of the page. */
export function useBag({ componentId, fromGiftCard, navTransitionType }: CartPageProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const bag = useAppSelector(readBag, isSameBag);
  const [isLoading, setIsLoading] = useState(true);
  /** The request for the entries has finished, even if it failed. Other data may still be loading. */
  const [isRead, setIsRead] = useState(false);
  const [failure, setFailure] = useState<unknown>();
  const singleFlight = useSingleFlight<boolean>();
  const promotionToasts = usePromotionToasts(componentId, navTransitionType !== undefined);

  const { visit, isInView, isPaying, navWithoutReload, payWithoutReload } = useBagVisit(componentId);
  const { isStockKnown, forgetStock, checkStockAgain } = useStockCheck(bag.entries, visit !== undefined && isRead);

  /** Resolves to true if the bag could be read. */
  function fetchBag() {
    setFailure(undefined);
    const isKnown = getState().cart.data.entries !== undefined;
    const explain = async (error: unknown) => {
      if (!isKnown) setFailure(error);
      else if (isInView()) await showErrorPopup(error);
      return false;
    };
    return chainActionCreators()
      .cart.fetchCart(dispatch)
      .then(() => true, explain)
      .then((isDone) => {
        forgetStock();
        setIsRead(true);
        return isDone;
      });
  }

  /** A shopper who signs in during the request gets another bag, so the bag is read again. */
  async function readForCurrentPerson() {
    let reader: string;
    let isDone: boolean;
    do {
      reader = VellsClient.getInstance().getUserRequestPath();
      setIsRead(false);
      const bagRequest = fetchBag();
      await bagEdition().load?.(dispatch, bagRequest);
      isDone = await bagRequest;
    } while (reader !== VellsClient.getInstance().getUserRequestPath());
    return isDone;
  }

  const load = () =>
    singleFlight(async () => {
      setIsLoading(true);
      clearWalletErrors(dispatch);
      const isDone = await readForCurrentPerson();
      setIsLoading(false);
      if (isInView()) promotionToasts.show();
      sendVisitEvents();
      return isDone;
    });

  const startVisit = useEffectEvent(() => {
    if (fromGiftCard) ToastNotification(tr.string(trKeys.Bag.ITEM_ADDED_FROM_GIFT_CARD));
    void load();
  });
  const endVisit = useEffectEvent(() => {
    clearAbandonment(dispatch);
    bagEdition().onLeave?.(bag.entries).catch(ignore);
  });
  useEffect(() => {
    if (visit === undefined) return;
    startVisit();
    return () => endVisit();
  }, [visit]);

  // A bag also counts as abandoned if the shopper moves the app to the background, so the event is sent then, too.
  const reportAbandonment = useEffectEvent((status: string) => {
    if (status === 'background' && isInView() && !isPaying()) bagEdition().onLeave?.(bag.entries).catch(ignore);
  });
  useEffect(() => {
    const sub = appState.onChange((status) => reportAbandonment(status));
    return () => sub.remove();
  }, []);

  // The shop translates the names and texts of the entries, so a change of language reads the bag again.
  const locale = tr.currentLocale();
  const reloadTranslated = useEffectEvent(() => {
    // If the bag is not in view, it is read at the next visit.
    if (isInView()) void load();
  });
  useEffect(() => {
    if (locale) reloadTranslated();
  }, [locale]);

  const { totalItems, totalUnitCount = totalItems } = bag.cart;
  const updateToasts = useEffectEvent(() => {
    if (isInView() && !isPaying() && !isLoading) promotionToasts.show();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new number of units may qualify for other promotions
  useEffect(() => updateToasts(), [totalUnitCount]);

  return {
    bag,
    /** The bag has not been read yet, or an order has cleared it. */
    isNew: bag.cart.entries === undefined,
    isInView,
    isLoading,
    isStockKnown: isStockKnown && !isLoading,
    checkStockAgain,
    failure,
    load,
    navWithoutReload,
    payWithoutReload: (pay: () => Promise<unknown>) => {
      promotionToasts.hide();
      return payWithoutReload(pay);
    },
  };
}
