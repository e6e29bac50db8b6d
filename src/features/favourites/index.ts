export { FavoritesView } from './FavoritesView';
export { CartListSkeleton } from './parts/CartListSkeleton';
