export const confirmationScreens = {
  OrderConfirmationDetailsScreen: () =>
    (require('./OrderConfirmationDetailsScreen') as typeof import('./OrderConfirmationDetailsScreen'))
      .OrderConfirmationDetailsScreen,
};
