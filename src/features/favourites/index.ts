export { FavoritesView } from './FavoritesView';
