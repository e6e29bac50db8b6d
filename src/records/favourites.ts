import type { CartProduct } from './cart';

export type FavouriteEntry = { entryNumber: number; product: CartProduct };

export type Favourites = { favoriteId: string; entries: FavouriteEntry[] };
