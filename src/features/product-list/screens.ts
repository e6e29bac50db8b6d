const loadFilter = () =>
  (require('./filter/SortFilterModalScreen') as typeof import('./filter/SortFilterModalScreen')).SortFilterModalScreen;

/** A loader for each screen, by the name that opens it: `() => (require('./X') as typeof import('./X')).X`. */
export const screens = {
  ProductListScreen: () => (require('./ProductListScreen') as typeof import('./ProductListScreen')).ProductListScreen,
  ScanToLearnScreen: () =>
    (require('./search/ScanToLearnScreen') as typeof import('./search/ScanToLearnScreen')).ScanToLearnScreen,
  SortFilterModalScreen: loadFilter,
  /** India opens the same screen by this name. */
  SortFilterModalMERAKScreen: loadFilter,
};
