import { useEffect, useReducer, useState, useSyncExternalStore } from 'react';
import { PaymentMode } from '@/commerce/payment';
import { isAtBank, subscribeToBankVisits } from '@/data/openPayment';
import { isBagChanging } from '@/features/addresses';
import { isSameBag } from '@/features/bag';
import { actionCreators, useAppDispatch, useAppSelector } from '@/store';
import { useKeepPopupOpen } from '@/ui/popups';
import { readCheckout } from '../model/checkout';
import type { Place } from '../model/place';
import { type CheckoutProps, type CheckoutView, createCheckoutController, initialView } from './checkoutController';
import { canOrder } from './placeOrder';
import type { CheckoutPage } from './types';

const changeView = (view: CheckoutView, change: Partial<CheckoutView>): CheckoutView => ({ ...view, ...change });

/** The current step, and everything that the steps need from the app state and the controller. */
export function useCheckout(props: CheckoutProps): { place: Place; page: CheckoutPage } {
  const dispatch = useAppDispatch();
  const [view, draw] = useReducer(changeView, initialView);
  const [controller] = useState(() => createCheckoutController(dispatch, props, draw));
  const { place, offered, isOpening, hasFailed, isReserving, isOrdering, hasTriedToOrder, refusal } = view;
  // Banks' pages and apps do not report that the shopper has left them, so the buttons of the checkout also work while
  // such a page or app is open.
  const isAway = useSyncExternalStore(subscribeToBankVisits, isAtBank);
  // An order empties the bag in the app state, but the products must stay visible until the popup has closed. And while
  // the popup opens, several answers of the shop arrive, so all changes are shown together at the end.
  const checkout = useAppSelector(
    (state) => readCheckout(state, offered),
    (before, now) => isOpening || isOrdering || isSameBag(before, now),
  );
  // Combines all requests into one value, so that nothing renders again if one request ends while another one is still
  // running.
  const isBusy = useAppSelector((state) => !isAway && (isOpening || isReserving || isOrdering || isBagChanging(state)));

  useKeepPopupOpen(isOrdering && !isAway);
  useEffect(() => {
    void controller.open();
    return controller.close;
  }, [controller]);

  // PayPal express provides the address. If the shopper has selected another payment method since then, the checkout
  // must ask for an address again.
  const isOutdated = checkout.paypalExpress && checkout.paymentMode !== PaymentMode.paypal;
  useEffect(() => {
    if (isOutdated) actionCreators.cart.setPaypalExpress(dispatch, false);
  }, [dispatch, isOutdated]);

  const { order, reserve, saveAddress, saveDeliveryMode, retryOrShowMissing, tools } = controller;
  return {
    place,
    page: {
      componentId: props.componentId,
      checkout,
      tools,
      goTo: (next) => controller.goFrom(place, next),
      saveAddress,
      saveDeliveryMode,
      reserve,
      isBusy,
      hasFailed,
      canOrder: !isOpening && !hasFailed && canOrder(checkout),
      order,
      refusal,
      hasTriedToOrder,
      retryOrShowMissing,
    },
  };
}
