import sumBy from 'lodash/sumBy';
import { useEffect, useEffectEvent, useRef } from 'react';
import { extractPC9FromProductId } from '@/commerce/sizes';
import { pdpAbandonmentEnabled } from '@/core/featureFlags';
import { actionCreators, appendAbandonmentPDP, getState, useAppDispatch } from '@/store';
import { useScreenEvents } from '@/ui/screen';
import { pdpLoadComplete, sendProductClickedAnalytics, trackColorSwatchChange } from '../analytics';
import type { EditionRules } from '../rules';
import type { PageProps } from '../types';
import type { Page } from './useProductPage';

/**
 * Sends the analytics events of a visit, and updates the list of products that the shopper has viewed but not bought.
 */
export function usePageEvents(
  { componentId, productId, position, secondaryAnalytics }: PageProps,
  { extraEvents }: EditionRules,
  page: Page,
) {
  const dispatch = useAppDispatch();
  const { product, isReady, offer, store, storeInventory } = page;
  // The code of the colour, without a size. Until the product has loaded, `product.code` is the code that the page was
  // opened with, which may include a size.
  const code = extractPC9FromProductId(product.code);

  // A discontinued product in the bag has no code.
  const isInBag = () => getState().cart.data.entries?.some(({ product }) => product.code?.startsWith(code)) === true;
  /** The bag that contained the product when the shopper last left the page. */
  const lastBag = useRef<{ code: string; guid?: string }>(undefined);
  /**
   * True if the product was ordered since the shopper left the page: the bag has a new id and no longer contains the
   * product. A sign-in also changes the id, but keeps the products.
   */
  const isOrdered = () =>
    lastBag.current?.code === code && lastBag.current.guid !== getState().cart.data.guid && !isInBag();

  useScreenEvents(componentId, {
    didAppear() {
      // Reminders must not name a product that was just bought.
      if (pdpAbandonmentEnabled() && !isOrdered())
        actionCreators.abandonment.setAbanonmentPDP(dispatch, appendAbandonmentPDP(code));
    },
    didDisappear() {
      if (isInBag()) lastBag.current = { code, guid: getState().cart.data.guid };
      if (pdpAbandonmentEnabled()) actionCreators.abandonment.removePDPItem(dispatch);
    },
  });

  const trackColour = useEffectEvent(() => {
    const inStore = sumBy(storeInventory?.storeStockData, ({ stockData }) => stockData.stockData.quantity);
    trackColorSwatchChange(product, offer.quantity, store, inStore);
  });
  const trackArrival = useEffectEvent(() => {
    if (position) sendProductClickedAnalytics(product, position);
    if (secondaryAnalytics && extraEvents.includes('origin'))
      pdpLoadComplete(secondaryAnalytics, productId, product, offer.quantity);
  });
  useEffect(() => {
    if (isReady) trackArrival();
  }, [isReady]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: sent once for each colour
  useEffect(() => {
    if (isReady) trackColour();
  }, [isReady, code]);
}
