/** A loader for each screen, by the name that opens it. */
export const screens = {
  CartScreen: () => (require('./CartScreen') as typeof import('./CartScreen')).CartScreen,
};
