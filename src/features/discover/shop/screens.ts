/** The screens with the menus of the shop, by name. */
export const shopScreens = {
  CategoryDetailsScreen: () =>
    (require('./CategoryDetailsScreen') as typeof import('./CategoryDetailsScreen')).CategoryDetailsScreen,
  CategoryScreen: () => (require('./CategoryScreen') as typeof import('./CategoryScreen')).CategoryScreen,
};
