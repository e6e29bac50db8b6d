/** The checkout has no screens of its own: it is a popup over the bag. */
export const screens = {};

export const popups = {
  CheckoutPopupContainer: () =>
    (require('./page/CheckoutPopup') as typeof import('./page/CheckoutPopup')).CheckoutPopupContainer,
  PaypalExpressPopup: () =>
    (require('./payments/PaypalExpressPopup') as typeof import('./payments/PaypalExpressPopup')).PaypalExpressPopup,
};
