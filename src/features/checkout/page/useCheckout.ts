import { useEffect, useReducer, useState, useSyncExternalStore } from 'react';
import { PaymentMode } from '@/commerce/payment';
import { isAtBank, onBank } from '@/data/openPayment';
import { isBagChanging } from '@/features/addresses';
import { isSameBag } from '@/features/bag';
import { actionCreators, useAppDispatch, useAppSelector } from '@/store';
import { useKeepPopupOpen } from '@/ui/popups';
import { readCheckout } from '../model/checkout';
import type { Place } from '../model/place';
import { type CheckoutProps, createCheckoutController, firstView, type View } from './checkoutController';
import { canOrder } from './placeOrder';
import type { CheckoutPage } from './types';

const changeView = (view: View, change: Partial<View>): View => ({ ...view, ...change });

/** The checkout as the store knows it, and what the shopper can do with it. */
export function useCheckout(props: CheckoutProps): { place: Place; page: CheckoutPage } {
  const dispatch = useAppDispatch();
  const [view, draw] = useReducer(changeView, firstView);
  const [desk] = useState(() => createCheckoutController(dispatch, props, draw));
  const { place, offered, isOpening, hasFailed, isReserving, isOrdering, isTried, refusal } = view;
  // Banks' pages and apps may be left without a word, so nothing is locked while one is open.
  const isAway = useSyncExternalStore(onBank, isAtBank);
  // An order empties the store's bag: what was ordered stays before the shopper until the popup has closed. And while it
  // opens, each answer changes something: all of it is shown at once.
  const checkout = useAppSelector(
    (state) => readCheckout(state, offered),
    (before, now) => isOpening || isOrdering || isSameBag(before, now),
  );
  // One value of all, so that requests that start and end while the page is busy anyhow draw nothing.
  const isBusy = useAppSelector((state) => !isAway && (isOpening || isReserving || isOrdering || isBagChanging(state)));

  useKeepPopupOpen(isOrdering && !isAway);
  useEffect(() => {
    void desk.open();
    return desk.close;
  }, [desk]);

  // PayPal's short way knows the address. Whoever pays otherwise has to choose it himself.
  const isOutdated = checkout.paypalExpress && checkout.paymentMode !== PaymentMode.paypal;
  useEffect(() => {
    if (isOutdated) actionCreators.cart.setPaypalExpress(dispatch, false);
  }, [dispatch, isOutdated]);

  const { order, reserve, saveAddress, saveDeliveryMode, explain, tools } = desk;
  return {
    place,
    page: {
      componentId: props.componentId,
      checkout,
      tools,
      goTo: (next) => desk.goFrom(place, next),
      saveAddress,
      saveDeliveryMode,
      reserve,
      isBusy,
      hasFailed,
      canOrder: !isOpening && !hasFailed && canOrder(checkout),
      order,
      refusal,
      isTried,
      explain,
    },
  };
}
