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
import { clearErrors } from './pay';
import { useBagNews } from './useBagNews';
import { useStockCheck } from './useStockCheck';
import { useVisit } from './useVisit';

function report() {
  const { cart, user } = getState();
  const { groups, reports } = bagEdition();
  const { entries = [] } = cart.data;
  if (reports.includes('view')) {
    trackCartScreen(entries, { ...cart.data, loyaltyCustomer: user.data.loyaltyCustomer });
    trackCartView(entries);
  }
  if (!reports.includes('ways')) return;
  const store = convertCartObjectToStoreDetails(entries)?.displayName;
  for (const { name } of groups(entries)) sendAnalyticsForCart(name === 'pickup', store, entries);
}

/** The bag as the store knows it, read anew whenever the shopper comes to it. */
export function useBag({ componentId, fromGiftCard, navTransitionType }: CartPageProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const bag = useAppSelector(readBag, isSameBag);
  const [isLoading, setIsLoading] = useState(true);
  /** The entries are those of whoever is here, though more may still be on its way. */
  const [isRead, setIsRead] = useState(false);
  const [failure, setFailure] = useState<unknown>();
  const once = useSingleFlight<boolean>();
  const news = useBagNews(componentId, navTransitionType !== undefined);

  const { visit, isInView, isPaying, navWithoutReload, payWithoutReload } = useVisit(componentId);
  const { isStockKnown, forgetStock } = useStockCheck(bag.entries, visit !== undefined && isRead);

  /** Whether it could be read. */
  function read() {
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

  /** Who signs in meanwhile has another bag, which has to be read in turn. */
  async function readForWhoeverIsHere() {
    let reader: string;
    let isDone: boolean;
    do {
      reader = VellsClient.getInstance().getUserRequestPath();
      setIsRead(false);
      const reading = read();
      await bagEdition().load?.(dispatch, reading);
      isDone = await reading;
    } while (reader !== VellsClient.getInstance().getUserRequestPath());
    return isDone;
  }

  const load = () =>
    once(async () => {
      setIsLoading(true);
      clearErrors(dispatch);
      const isDone = await readForWhoeverIsHere();
      setIsLoading(false);
      if (isInView()) news.tell();
      report();
      return isDone;
    });

  const begin = useEffectEvent(() => {
    if (fromGiftCard) ToastNotification(tr.string(trKeys.Bag.ITEM_ADDED_FROM_GIFT_CARD));
    void load();
  });
  const end = useEffectEvent(() => {
    clearAbandonment(dispatch);
    bagEdition().left?.(bag.entries).catch(ignore);
  });
  useEffect(() => {
    if (visit === undefined) return;
    begin();
    return () => end();
  }, [visit]);

  // Moving the app to the background counts as leaving the bag.
  const putAway = useEffectEvent((status: string) => {
    if (status === 'background' && isInView() && !isPaying()) bagEdition().left?.(bag.entries).catch(ignore);
  });
  useEffect(() => {
    const sub = appState.onChange((status) => putAway(status));
    return () => sub.remove();
  }, []);

  // Names and texts of the entries come from the shop.
  const locale = tr.currentLocale();
  const translate = useEffectEvent(() => {
    // Otherwise it is read when the shopper comes to it.
    if (isInView()) void load();
  });
  useEffect(() => {
    if (locale) translate();
  }, [locale]);

  const { totalItems, totalUnitCount = totalItems } = bag.cart;
  const follow = useEffectEvent(() => {
    if (isInView() && !isPaying() && !isLoading) news.tell();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another number of things is worth other news
  useEffect(() => follow(), [totalUnitCount]);

  return {
    bag,
    /** Nothing is known of it yet. */
    isNew: bag.cart.entries === undefined,
    isInView,
    isLoading,
    isStockKnown: isStockKnown && !isLoading,
    failure,
    load,
    navWithoutReload,
    payWithoutReload: (pay: () => Promise<unknown>) => {
      news.end();
      return payWithoutReload(pay);
    },
  };
}
