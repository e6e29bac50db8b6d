import uniq from 'lodash/uniq';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { extractPC9FromPC13 } from '@/commerce/sizes';
import { inventoryAccuracyApiEnabled } from '@/core/featureFlags';
import { isMerak } from '@/env';
import {
  actionCreators,
  chainActionCreators,
  getState,
  InventoryLocations,
  useAppDispatch,
  useAppSelector,
} from '@/store';
import { useScreenEvents } from '@/ui/screen';

const { FAVORITES } = InventoryLocations;

/** Requests the stock of the favourites whenever their screen appears, and when a favourite is added. */
export function useStockRequests(componentId: string, codes: readonly string[]) {
  const dispatch = useAppDispatch();
  // India's shop has no inventory service, so the stock comes with the products.
  const isCounted = useAppSelector(inventoryAccuracyApiEnabled) && !isMerak;
  const [isInView, setIsInView] = useState(false);
  const colours = uniq(codes.map(extractPC9FromPC13)).join();
  const requestedColours = useRef('');

  useScreenEvents(componentId, {
    didAppear: () => setIsInView(true),
    didDisappear() {
      requestedColours.current = '';
      setIsInView(false);
    },
  });

  const requestStock = useEffectEvent(() => {
    const isRequested = colours.split(',').every((colour) => requestedColours.current.includes(colour));
    if (!isCounted || !isInView || isRequested) return;
    requestedColours.current = colours;
    // `initItem` deletes the stock that is already loaded, so it is only called if there is none.
    if (!getState().inventory?.[FAVORITES]) actionCreators.inventory.initItem(dispatch, FAVORITES);
    chainActionCreators()
      .inventory.fetchInventory(dispatch, FAVORITES, colours)
      .catch(() => {});
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of any of these values can require a new request
  useEffect(() => requestStock(), [isCounted, isInView, colours]);
}
