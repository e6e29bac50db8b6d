/** A loader for each screen, by the name that opens it. */
export const screens = {
  FavoritesScreen: () => (require('./FavoritesScreen') as typeof import('./FavoritesScreen')).FavoritesScreen,
};
