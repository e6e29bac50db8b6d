const loadFilterScreen = () =>
  (require('./filter/SortFilterModalScreen') as typeof import('./filter/SortFilterModalScreen')).SortFilterModalScreen;

/** The screens of this folder by name. Each module is only loaded when its screen is opened. */
export const screens = {
  ProductListScreen: () => (require('./ProductListScreen') as typeof import('./ProductListScreen')).ProductListScreen,
  ScanToLearnScreen: () =>
    (require('./search/ScanToLearnScreen') as typeof import('./search/ScanToLearnScreen')).ScanToLearnScreen,
  SortFilterModalScreen: loadFilterScreen,
  /** The name of the filter screen in the edition for India. */
  SortFilterModalMERAKScreen: loadFilterScreen,
};
