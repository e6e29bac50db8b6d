import { confirmationScreens } from './confirmation/screens';

/** The screens of this folder. Other code opens a screen by its name here, and only then is its code loaded. */
export const screens = {
  ...confirmationScreens,
  OrderHistoryScreen: () =>
    (require('./history/OrderHistoryScreen') as typeof import('./history/OrderHistoryScreen')).OrderHistoryScreen,
  OrderHistoryOnlineDetailsScreen: () =>
    (require('./details/OnlineOrderScreen') as typeof import('./details/OnlineOrderScreen'))
      .OrderHistoryOnlineDetailsScreen,
  OrderHistoryOnlineDetailsMERAKScreen: () =>
    (require('./details/IndianOrderScreen') as typeof import('./details/IndianOrderScreen'))
      .OrderHistoryOnlineDetailsMERAKScreen,
  OrderHistoryDetailsInStoreScreen: () =>
    (require('./details/StoreReceiptScreen') as typeof import('./details/StoreReceiptScreen'))
      .OrderHistoryDetailsInStoreScreen,
  OrderHistoryRetailDetailsScreen: () =>
    (require('./details/RecordedReceiptScreen') as typeof import('./details/RecordedReceiptScreen'))
      .OrderHistoryRetailDetailsScreen,
  OrderHistoryBarcodeScreen: () =>
    (require('./details/PickupCodeScreen') as typeof import('./details/PickupCodeScreen')).OrderHistoryBarcodeScreen,
  ExchangeReturnsScreen: () =>
    (require('./returns/ExchangeReturnsScreen') as typeof import('./returns/ExchangeReturnsScreen'))
      .ExchangeReturnsScreen,
  ReturnsExchangeScreen: () =>
    (require('./returns/ReturnsExchangeScreen') as typeof import('./returns/ReturnsExchangeScreen'))
      .ReturnsExchangeScreen,
};
