import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';
import { VellsClient } from '@/core/client';
import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { ScreenName, showJoinNowPopoverModal, showLoginPopoverModal } from '@/data/loginModal';
import { isAtBank, onePaymentAtATime, subscribeToBankVisits } from '@/data/openPayment';
import { getState, requestResult, useAppDispatch, useAppSelector } from '@/store';
import { clearAbandonment } from '@/store/abandonment';
import type { Confirmation } from '@/store/confirmation';
import { hasSameProducts } from '@/store/flows/bagComparison';
import { showErrorPopup, USER_CANCELLED_POPUP } from '@/ui/popups';
import { showUnseenOrder } from '@/ui/purchase/lastOrder';
import type { CartPageProps } from '../CartPage';
import { bagEdition } from '../editions';
import type { PaymentButtonName } from '../editions/types';
import type { Bag } from '../model/bag';
import { isStockRefusal } from '../model/stock';
import { clearWalletErrors, type PaymentContext, pay, walletPayments } from './pay';

type BagPage = Pick<PaymentContext, 'isInView' | 'onGiftGone'> & {
  bag: Bag;
  isLoading: boolean;
  /** Resolves to true if the bag could be read. */
  load: () => Promise<boolean>;
  checkStockAgain: () => void;
  payWithoutReload: (pay: () => Promise<unknown>) => Promise<unknown>;
  close: () => Promise<unknown>;
  scrollToTop: () => void;
};

const isPopupCancelled = (error: unknown) => (error as Partial<Error>).message === USER_CANCELLED_POPUP;
/** The error of the latest wallet payment, which the page shows above the buttons. */
const findWalletError = () =>
  Object.values(walletPayments)
    .map(({ request }) => requestResult(getState(), 'cart', request)?.error)
    .find(Boolean);

/**
 * What the payment buttons do. Only one payment runs at a time, and guests sign in first if the edition requires it.
 */
export function usePayment({ componentId, navTransitionType, fromGiftCard }: CartPageProps, page: BagPage) {
  const dispatch = useAppDispatch();
  const [running, setRunning] = useState<PaymentButtonName>();
  const [isSigningIn, setIsSigningIn] = useState(false);
  const [runPayment] = useState(() => onePaymentAtATime((run: () => Promise<void>) => run()));
  // Banks' pages and apps do not report that the shopper has left them, so the buttons of the bag also work while such
  // a page or app is open.
  const isAway = useSyncExternalStore(subscribeToBankVisits, isAtBank);
  const isGuest = useAppSelector(() => VellsClient.getInstance().isGuestUser());

  const { cart, entries } = page.bag;
  const { guid } = cart;
  const isEmpty = entries.length === 0;
  const isBusy = page.isLoading || running !== undefined;
  // After a lost answer, the bag may have become an order. The shopper must then see the order, and not just an empty
  // bag.
  const showLastOrder = useEffectEvent(() => showUnseenOrder(dispatch, () => isEmpty && page.isInView()));
  // biome-ignore lint/correctness/useExhaustiveDependencies: entries that have left the bag may have been ordered
  useEffect(() => {
    if (guid && !isBusy) void showLastOrder();
  }, [guid, isEmpty, isBusy]);

  async function confirm(confirmation: Confirmation) {
    clearAbandonment(dispatch);
    // The order exists, so the shopper must see the confirmation whatever fails now.
    if (bagEdition().closesAfterOrder) await page.close();
    await navShowModal({ name: 'OrderConfirmationDetailsScreen', passProps: confirmation }).catch(ignore);
    clearWalletErrors(dispatch);
    bagEdition().onOrdered?.();
  }

  function showFailure(error: unknown) {
    // Another phone may have ordered the bag. The bag is read again, because otherwise the next press would fail in the
    // same way.
    if ((error as Partial<VellsException>).errorType === 'CartNotFound') void page.load();
    if (isStockRefusal(error as Partial<VellsException>)) page.checkStockAgain();
    const walletError = findWalletError();
    if (isPopupCancelled(error)) page.scrollToTop();
    // The page shows a wallet's error above the buttons. The popup is for all other errors, and for shoppers who have
    // left the bag and would miss the error there.
    else if (!walletError || !page.isInView()) showErrorPopup(walletError ?? error);
  }

  const start = (button: PaymentButtonName) =>
    runPayment(async () => {
      setRunning(button);
      clearWalletErrors(dispatch);
      const { isInView, onGiftGone } = page;
      await page.payWithoutReload(() =>
        pay(button, { dispatch, componentId, navTransitionType, isInView, onGiftGone })
          .then((confirmation) => confirmation && confirm(confirmation))
          .catch(showFailure),
      );
      setRunning(undefined);
    });

  /**
   * Continues after the sign-in, unless the member belongs to another country, which has its own shop and its own bag.
   */
  const resume = (country: string | undefined, button?: PaymentButtonName) => async () => {
    setIsSigningIn(false);
    if (getState().baseStore.data.country?.isocode !== country) return;
    // The member's bag may differ from the guest's, so it is read first.
    if (!(await page.load()) || !button) return;
    // A wallet's payment window does not list the products. If the member's bag already had other products, the shopper
    // must see them before paying.
    if (button === 'checkout' || hasSameProducts(getState().cart.data, cart)) return start(button);
    page.scrollToTop();
    await showErrorPopup(createAndLogVellsError({ devNote: 'The bags were joined', errorType: 'BagChanged' }));
  };

  function signIn(button?: PaymentButtonName) {
    setIsSigningIn(true);
    const onLoggedIn = resume(getState().baseStore.data.country?.isocode, button);
    return showLoginPopoverModal(true, ScreenName.CART, button !== undefined, onLoggedIn, fromGiftCard)
      .catch(ignore)
      .then(() => setIsSigningIn(false));
  }

  function join() {
    const onAccountCreated = resume(getState().baseStore.data.country?.isocode);
    return showJoinNowPopoverModal(ScreenName.CART, onAccountCreated, undefined, fromGiftCard).catch(ignore);
  }

  const mustSignIn = isGuest && bagEdition().needsSignIn;
  return {
    running,
    isAway,
    // After a registration, the app asks more questions, and a link may close those screens. The sign-in then never
    // reports its end, so it counts as finished when the shopper is no longer a guest.
    isSigningIn: isSigningIn && isGuest,
    mustSignIn,
    signIn: () => signIn(),
    join,
    press: (button: PaymentButtonName) => (mustSignIn ? signIn(button) : start(button)),
  };
}

export type PaymentActions = ReturnType<typeof usePayment>;
