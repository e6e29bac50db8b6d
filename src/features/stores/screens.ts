/** The screens of this folder. Other code opens a screen by its name here, and only then is its code loaded. */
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
