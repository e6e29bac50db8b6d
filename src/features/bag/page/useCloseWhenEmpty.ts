import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { bottomBagEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { navDismissOrPop } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { trKeys, useTr } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import { getState, useAppDispatch, useAppSelector } from '@/store';
import { ToastNotification } from '@/ui/toast';
import type { CartPageProps } from '../CartPage';
import { bagEdition } from '../editions';
import type { Bag } from '../model/bag';
import { moveToFavourites } from './entryChanges';

type BagPage = { bag: Bag; isInView: () => boolean };

/** Closes the page when the last entry has left the bag. */
export function useCloseWhenEmpty({ componentId, navTransitionType }: CartPageProps, { bag, isInView }: BagPage) {
  const { entries } = bag;
  const { guid } = bag.cart;
  const tr = useTr();
  const dispatch = useAppDispatch();
  const hasBagTab = useAppSelector(bottomBagEnabled);
  const canClose = !hasBagTab || bagEdition().closesInTab;
  /** Closes the page. A bag in a tab only closes if the edition has `closesInTab`. */
  const close = async () => {
    if (canClose) await navDismissOrPop({ componentId, navTransitionType }).catch(ignore);
  };

  /** True from the moment when the last entry starts to move to the favourites until the page has closed. */
  const [isMovingAway, setIsMovingAway] = useState(false);
  const before = useRef({ guid, count: entries.length });
  const closeIfEmptied = useEffectEvent(() => {
    const last = before.current;
    before.current = { guid, count: entries.length };
    const isEmptied = last.count > 0 && entries.length === 0 && guid !== undefined && guid === last.guid;
    // Closes the page only while it is in view. Otherwise a screen that was opened from it would close, too.
    if (isEmptied && !isMovingAway && isInView()) void close();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when entries have left the bag
  useEffect(() => closeIfEmptied(), [guid, entries.length]);

  async function move(entry: CartEntry, isLast: boolean) {
    if (!(await moveToFavourites(dispatch, entry))) return;
    if (!isLast || !hasBagTab || !bagEdition().hidesLastMoveToast)
      ToastNotification(tr.string(trKeys.Favorites.ADDED_TO_FAVORITES));
    // A shopper who has left the bag in the meantime stays on the current screen.
    if (!isLast || !canClose || !isInView()) return;
    runtime.setActiveTab('FAVORITES', 'FavoritesScreen');
    await close();
  }

  return {
    close,
    isMovingAway,
    moveToFavourites(entry: CartEntry) {
      const isLast = getState().cart.data.entries?.length === 1;
      if (!isLast || !canClose) return move(entry, isLast);
      setIsMovingAway(true);
      return move(entry, isLast).finally(() => setIsMovingAway(false));
    },
  };
}
