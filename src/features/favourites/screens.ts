/** The screens of this folder by name. Each module is only loaded when its screen is opened. */
export const screens = {
  FavoritesScreen: () => (require('./FavoritesScreen') as typeof import('./FavoritesScreen')).FavoritesScreen,
};
