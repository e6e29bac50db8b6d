import { useEffect, useEffectEvent, useState } from 'react';
import { VellsClient } from '@/core/client';
import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { ScreenName, showJoinNowPopoverModal, showLoginPopoverModal } from '@/data/loginModal';
import { onePaymentAtATime } from '@/data/openPayment';
import { getState, requestResult, useAppDispatch, useAppSelector } from '@/store';
import { clearAbandonment } from '@/store/abandonment';
import type { Confirmation } from '@/store/confirmation';
import { hasSameGoods } from '@/store/flows/bagComparison';
import { showErrorPopup, USER_CANCELLED_POPUP } from '@/ui/popups';
import { showUnseenOrder } from '@/ui/purchase/lastOrder';
import type { CartPageProps } from '../CartPage';
import { bagEdition } from '../editions';
import type { Way } from '../editions/types';
import type { Bag } from '../model/bag';
import { clearErrors, pay, type Till, wallets } from './pay';

type Page = Pick<Till, 'isInView' | 'onGiftGone'> & {
  bag: Bag;
  isLoading: boolean;
  /** Tells whether the bag could be read. */
  load: () => Promise<boolean>;
  payWithoutReload: (pay: () => Promise<unknown>) => Promise<unknown>;
  close: () => Promise<unknown>;
  scrollToTop: () => void;
};

const isTurnedBack = (error: unknown) => (error as Partial<Error>).message === USER_CANCELLED_POPUP;
/** What has become of an order that a wallet was asked for. It stands above the buttons. */
const failureOfWallet = () =>
  Object.values(wallets)
    .map(({ request }) => requestResult(getState(), 'cart', request)?.error)
    .find(Boolean);

/** The buttons that lead to an order. One at a time; guests sign in on the way where they have to. */
export function usePayment({ componentId, navTransitionType, fromGiftCard }: CartPageProps, page: Page) {
  const dispatch = useAppDispatch();
  const [running, setRunning] = useState<Way>();
  const [isSigningIn, setIsSigningIn] = useState(false);
  const [once] = useState(() => onePaymentAtATime((run: () => Promise<void>) => run()));
  const isGuest = useAppSelector(() => VellsClient.getInstance().isGuestUser());

  const { cart, entries } = page.bag;
  const { guid } = cart;
  const isEmpty = entries.length === 0;
  const isBusy = page.isLoading || running !== undefined;
  // Nobody should look at his bag and wonder what has become of the order that he has sent.
  const look = useEffectEvent(() => showUnseenOrder(dispatch, () => isEmpty && page.isInView()));
  // biome-ignore lint/correctness/useExhaustiveDependencies: what has left the bag may have been ordered
  useEffect(() => {
    if (guid && !isBusy) void look();
  }, [guid, isEmpty, isBusy]);

  async function confirm(confirmation: Confirmation) {
    clearAbandonment(dispatch);
    // The order exists: whatever fails now must not keep the shopper from hearing of it.
    if (bagEdition().closesAfterOrder) await page.close();
    await navShowModal({ name: 'OrderConfirmationDetailsScreen', passProps: confirmation }).catch(ignore);
    clearErrors(dispatch);
    bagEdition().finish?.();
  }

  function explain(error: unknown) {
    // Another phone may have ordered it: whoever presses again would meet the old one again.
    if ((error as Partial<VellsException>).errorType === 'CartNotFound') void page.load();
    const told = failureOfWallet();
    if (isTurnedBack(error)) page.scrollToTop();
    // Whoever has left the bag since he has agreed to pay believes that he has ordered.
    else if (!told || !page.isInView()) showErrorPopup(told ?? error);
  }

  const start = (way: Way) =>
    once(async () => {
      setRunning(way);
      clearErrors(dispatch);
      const { isInView, onGiftGone } = page;
      await page.payWithoutReload(() =>
        pay(way, { dispatch, componentId, navTransitionType, isInView, onGiftGone })
          .then((confirmation) => confirmation && confirm(confirmation))
          .catch(explain),
      );
      setRunning(undefined);
    });

  /** A member of another country has another shop now, and another bag. */
  const resume = (country: string | undefined, way?: Way) => async () => {
    setIsSigningIn(false);
    if (getState().baseStore.data.country?.isocode !== country) return;
    // A guest's bag is not what a member orders.
    if (!(await page.load()) || !way) return;
    // The sheet of a wallet names no goods: what has lain in his own bag has to be seen before it is paid.
    if (way === 'checkout' || hasSameGoods(getState().cart.data, cart)) return start(way);
    page.scrollToTop();
    await showErrorPopup(createAndLogVellsError({ devNote: 'The bags were joined', errorType: 'BagChanged' }));
  };

  function signIn(way?: Way) {
    setIsSigningIn(true);
    const next = resume(getState().baseStore.data.country?.isocode, way);
    return showLoginPopoverModal(true, ScreenName.CART, way !== undefined, next, fromGiftCard)
      .catch(ignore)
      .then(() => setIsSigningIn(false));
  }

  function join() {
    const next = resume(getState().baseStore.data.country?.isocode);
    return showJoinNowPopoverModal(ScreenName.CART, next, undefined, fromGiftCard).catch(ignore);
  }

  const mustSignIn = isGuest && bagEdition().isForMembers;
  return {
    running,
    // A link may close the questions after a registration, and nobody hears then that the sign-in is over.
    isSigningIn: isSigningIn && isGuest,
    mustSignIn,
    signIn: () => signIn(),
    join,
    press: (way: Way) => (mustSignIn ? signIn(way) : start(way)),
  };
}

export type Payment = ReturnType<typeof usePayment>;
