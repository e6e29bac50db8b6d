/** The loader of each screen. The key is the name that opens the screen. */
export const screens = {
  CartScreen: () => (require('./CartScreen') as typeof import('./CartScreen')).CartScreen,
};
