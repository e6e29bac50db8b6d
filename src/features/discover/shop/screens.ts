/** The menus of the shop. */
export const shopScreens = {
  CategoryDetailsScreen: () =>
    (require('./CategoryDetailsScreen') as typeof import('./CategoryDetailsScreen')).CategoryDetailsScreen,
  CategoryScreen: () => (require('./CategoryScreen') as typeof import('./CategoryScreen')).CategoryScreen,
};
