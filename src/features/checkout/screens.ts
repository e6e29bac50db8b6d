/** The loader of each screen. The checkout itself is a popup, so it is in `popups`. */
export const screens = {
  DeliveryMoreInfoScreen: () =>
    (require('./DeliveryMoreInfoScreen') as typeof import('./DeliveryMoreInfoScreen')).DeliveryMoreInfoScreen,
};

export const popups = {
  CheckoutPopupContainer: () =>
    (require('./page/CheckoutPopup') as typeof import('./page/CheckoutPopup')).CheckoutPopupContainer,
  PaypalExpressPopup: () =>
    (require('./payments/pages/PaypalExpressPopup') as typeof import('./payments/pages/PaypalExpressPopup'))
      .PaypalExpressPopup,
};
