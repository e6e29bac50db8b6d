/** A loader for each screen, by the name that opens it: `() => (require('./X') as typeof import('./X')).X`. */
export const screens = {
  FindMyStoreScreen: () =>
    (require('./locator/FindMyStoreScreen') as typeof import('./locator/FindMyStoreScreen')).FindMyStoreScreen,
  LocationDetailsScreen: () =>
    (require('./locator/LocationDetailsScreen') as typeof import('./locator/LocationDetailsScreen'))
      .LocationDetailsScreen,
  SelectStoreScreen: () =>
    (require('./search/SelectStoreScreen') as typeof import('./search/SelectStoreScreen')).SelectStoreScreen,
  SelectStoreListScreen: () =>
    (require('./list/SelectStoreListScreen') as typeof import('./list/SelectStoreListScreen')).SelectStoreListScreen,
  StoreDetailsScreen: () =>
    (require('./details/StoreDetailsScreen') as typeof import('./details/StoreDetailsScreen')).StoreDetailsScreen,
  ChangeStoreInfoScreen: () =>
    (require('./questions/ChangeStoreInfoScreen') as typeof import('./questions/ChangeStoreInfoScreen'))
      .ChangeStoreInfoScreen,
  NoSavedStoreScreen: () =>
    (require('./questions/NoSavedStoreScreen') as typeof import('./questions/NoSavedStoreScreen')).NoSavedStoreScreen,
  RemoveSavedStoreScreen: () =>
    (require('./questions/RemoveSavedStoreScreen') as typeof import('./questions/RemoveSavedStoreScreen'))
      .RemoveSavedStoreScreen,
};
