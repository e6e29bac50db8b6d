import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { convertCartObjectToStoreDetails } from '@/commerce/stores/records';
import { VellsClient } from '@/core/client';
import { bottomBagEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { navDismissOrPop } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { useOnlyOnce } from '@/core/waiting';
import { trKeys, useTr } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import { actionCreators, chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { clearMarkers } from '@/store/abandonment';
import { showErrorPopup } from '@/ui/popups';
import { useScreenEvents } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { sendAnalyticsForCart, trackCartScreen, trackCartView } from '../analytics';
import type { CartPageProps } from '../CartPage';
import { bagEdition } from '../editions';
import { readBag } from '../model/bag';
import { noticesOf } from '../model/notices';
import { moveToFavourites } from './changes';

/** Another answer is worth asking for as soon as this changes. */
const fingerprint = (entries: CartEntry[]) =>
  entries
    .map(({ entryNumber, product, quantity, deliveryPointOfService: store }) =>
      [entryNumber, product.code, quantity, store?.name].join(':'),
    )
    .join();

/** The bag as the store knows it, kept true while it is in view. */
export function useBag({ componentId, navTransitionType, fromGiftCard }: CartPageProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const baseStore = useAppSelector((state) => state.baseStore);
  const cart = useAppSelector((state) => state.cart);
  const user = useAppSelector((state) => state.user);
  const bag = readBag({ baseStore, cart, user });
  const { entries } = bag;

  const [isInView, setIsInView] = useState(false);
  /** The same for whoever has waited. */
  const isShown = useRef(false);
  useEffect(
    () => () => {
      isShown.current = false;
    },
    [],
  );
  const [isLoading, setIsLoading] = useState(true);
  const [failure, setFailure] = useState<unknown>();
  /** The entries that the stock was last asked for. */
  const [checked, setChecked] = useState<string>();
  const once = useOnlyOnce<boolean>();
  /** The shopper looks something up, and comes back to the same bag. */
  const isExcursion = useRef(false);
  /** The last thing leaves for the favourites, and the page goes with it. */
  const isMovingAway = useRef(false);

  const hasBagTab = useAppSelector(bottomBagEnabled);
  const canClose = !hasBagTab || bagEdition().closesInTab;
  /** A tab stays where it is. */
  const close = async () => {
    if (canClose) await navDismissOrPop({ componentId, navTransitionType }).catch(ignore);
  };

  const clearErrors = () => {
    actionCreators.cart.placeApplePayOrder.init(dispatch);
    actionCreators.cart.placeGooglePayOrder.init(dispatch);
  };

  /** Once for each visit: whoever changes a few things in a row would read the same again and again. */
  const told = useRef<string[]>([]);
  const tell = () => {
    const news = noticesOf(getState().cart.data, tr).filter(({ about }) => !told.current.includes(about));
    told.current = [...told.current, ...news.map(({ about }) => about)];
    for (const { text } of news) ToastNotification(text);
  };

  /** Whether it could be read. */
  async function read() {
    setFailure(undefined);
    const isKnown = getState().cart.data.entries !== undefined;
    return chainActionCreators()
      .cart.fetchCart(dispatch)
      .then(
        () => true,
        async (error) => {
          if (isKnown) await showErrorPopup(error).catch(ignore);
          else setFailure(error);
          return false;
        },
      );
  }

  /** Who signs in meanwhile has another bag, which has to be read in turn. */
  async function readForWhoeverIsHere(): Promise<boolean> {
    const reader = VellsClient.getInstance().getUserRequestPath();
    const isRead = await read();
    await bagEdition().load?.(dispatch);
    return reader === VellsClient.getInstance().getUserRequestPath() ? isRead : readForWhoeverIsHere();
  }

  const load = () =>
    once(async () => {
      setIsLoading(true);
      clearErrors();
      const isRead = await readForWhoeverIsHere();
      const known = getState();
      const reported = known.cart.data.entries ?? [];
      if (!bagEdition().isStockKnown?.()) setChecked(undefined);
      setIsLoading(false);
      tell();
      trackCartScreen(reported, { ...known.cart.data, loyaltyCustomer: known.user.data.loyaltyCustomer });
      trackCartView(reported);
      const store = convertCartObjectToStoreDetails(reported)?.displayName;
      for (const { name } of bagEdition().groups(reported)) sendAnalyticsForCart(name === 'pickup', store, reported);
      return isRead;
    });

  useScreenEvents(componentId, {
    didAppear() {
      setIsInView(true);
      isShown.current = true;
      if (isExcursion.current) {
        isExcursion.current = false;
        return;
      }
      told.current = [];
      if (fromGiftCard) ToastNotification(tr.string(trKeys.Bag.ITEM_ADDED_FROM_GIFT_CARD));
      void load();
    },
    didDisappear() {
      setIsInView(false);
      isShown.current = false;
      if (isExcursion.current) return;
      clearMarkers(dispatch);
      bagEdition().left?.(entries).catch(ignore);
    },
  });

  // Names and texts of the entries come from the shop.
  const locale = tr.currentLocale();
  const shownIn = useRef(locale);
  const translate = useEffectEvent(() => {
    // Otherwise it is read when the shopper comes to it.
    if (isInView) void load();
  });
  useEffect(() => {
    if (shownIn.current === locale) return;
    shownIn.current = locale;
    translate();
  }, [locale]);

  const wanted = fingerprint(entries);
  const askForStock = useEffectEvent(async (asked: string) => {
    await bagEdition().checkStock?.(dispatch).catch(ignore);
    setChecked(asked);
  });
  const isStockKnown = wanted === checked;
  useEffect(() => {
    if (isInView && !isLoading && !isStockKnown) void askForStock(wanted);
  }, [isInView, isLoading, isStockKnown, wanted]);

  const { guid, totalUnitCount } = bag.cart;
  const before = useRef({ guid, totalUnitCount, count: entries.length });
  const follow = useEffectEvent(() => {
    const last = before.current;
    before.current = { guid, totalUnitCount, count: entries.length };
    const isEmptied = last.count > 0 && entries.length === 0 && guid !== undefined && guid === last.guid;
    if (isEmptied && !isMovingAway.current) void close();
    if (isInView && !isLoading && last.totalUnitCount && totalUnitCount && last.totalUnitCount !== totalUnitCount)
      tell();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: these say that the bag has changed
  useEffect(() => follow(), [guid, totalUnitCount, entries.length]);

  async function save(entry: CartEntry) {
    const isLast = getState().cart.data.entries?.length === 1;
    isMovingAway.current = isLast;
    await moveToFavourites(dispatch, entry).finally(() => {
      isMovingAway.current = false;
    });
    ToastNotification(tr.string(trKeys.Favorites.ADDED_TO_FAVORITES));
    if (!isLast || !canClose) return;
    runtime.setActiveTab('FAVORITES', 'FavoritesScreen');
    await close();
  }

  return {
    bag,
    /** Nothing is known of it yet. */
    isNew: cart.data.entries === undefined,
    isInView,
    isStillInView: () => isShown.current,
    isLoading,
    isStockKnown: isStockKnown && !isLoading,
    failure,
    load,
    close,
    clearErrors,
    moveToFavourites: save,
    /** Opens something else; the bag is not loaded again when the shopper comes back. */
    navWithoutReload(open: () => unknown) {
      isExcursion.current = true;
      return open();
    },
  };
}
