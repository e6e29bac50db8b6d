import { useEffect, useRef, useState } from 'react';
import { actionCreators, useAppDispatch } from '@/store';
import type { CarouselProduct } from '@/store/slices/content';
import { setCarouselItems } from '../content/carousels';
import type { FeedCarouselItem } from '../content/feedItems';

/** The products of a carousel. Null if there are none, or if loading them has failed. */
export type CarouselProducts = CarouselProduct[] | null;

const keyOf = ({ link }: FeedCarouselItem) => JSON.stringify(link.deepLink);

/**
 * The products of a feed's carousels. A carousel loads them when it first comes near the visible area, and keeps them
 * while the screen exists, even if the feed is loaded again.
 */
export function useCarouselLoader(componentId: string) {
  const dispatch = useAppDispatch();
  const requestedKeys = useRef(new Set<string>());
  const [products, setProducts] = useState<Readonly<Record<string, CarouselProducts>>>({});

  async function load(carousel: FeedCarouselItem) {
    const key = keyOf(carousel);
    if (requestedKeys.current.has(key)) return;
    requestedKeys.current.add(key);
    const { initItem, removeItem } = actionCreators.productListHash;
    const listId = `${componentId}:${key}`;
    initItem(dispatch, listId);
    const filled = [carousel];
    // After a failure, the carousel is loaded again when it comes back into view.
    if (!(await setCarouselItems(filled, listId, dispatch))) requestedKeys.current.delete(key);
    removeItem(dispatch, listId);
    const items = filled[0]?.items ?? [];
    setProducts((current) => ({ ...current, [key]: items.length > 0 ? items : null }));
  }

  return {
    /**
     * The loaded products of all carousels. Lists need this object as `extraData`, so that they render the products
     * that arrive later.
     */
    products,
    productsOf: (carousel: FeedCarouselItem) => carousel.items ?? products[keyOf(carousel)],
    load: (carousel: FeedCarouselItem) => void load(carousel),
  };
}

export type CarouselLoader = ReturnType<typeof useCarouselLoader>;

export function useCarouselProducts(carousel: FeedCarouselItem, { productsOf, load }: CarouselLoader) {
  const items = productsOf(carousel);
  const isMissing = !items;
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the carousel appears or its category changes
  useEffect(() => {
    if (isMissing) load(carousel);
  }, [keyOf(carousel)]);
  return items;
}
