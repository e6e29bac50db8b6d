import { getPDPAnalyticsProps } from '@/commerce/productAnalytics';
import { getGlobalProperties } from '@/core/analytics';
import { sendEvent, sendNamedEvent, sendScreenView } from '@/core/analytics/send';
import type { Cart, CartEntry } from '@/records/cart';

const sendPromotionEvent = (event: string, properties: object = {}) =>
  sendNamedEvent(event, { ...getGlobalProperties(), ...properties });

/** How the promotion was applied: by the shop itself, with a tap on its card, or with a code that the shopper typed. */
type PromotionOrigin = 'auto' | 'selected' | 'input';

export const trackPromotionClicked = (promotion_id: string, name: string, action_detail: PromotionOrigin) =>
  sendPromotionEvent('Promotion Clicked', { promotion_id, name, action_detail });
export const trackPromotionRemoved = (promotion_id: string, name: string) =>
  sendPromotionEvent('Promotion Removed', { promotion_id, name, action_detail: 'deselected' });
export const trackPromotionError = (error_message: string) => sendPromotionEvent('Error Message', { error_message });
export const trackCodeFieldOpened = () => sendPromotionEvent('Promotion Input Click');
export const trackDetailsClick = () => sendPromotionEvent('Promotion Details Click');

const trackPromoCodeAction = (event: string, entries: CartEntry[], code: string, title = '', description = '') =>
  sendScreenView(event, {
    ...getGlobalProperties(),
    promo_code_entered: code,
    promo_code_title: title,
    promo_code_description: description,
    products: entries.map(({ product }) => getPDPAnalyticsProps(product)),
  });

export const trackCodeEntered = (code: string, entries: CartEntry[]) =>
  trackPromoCodeAction('Promo Code Entered', entries, code);
export const trackCodeDenied = (code: string, entries: CartEntry[]) =>
  trackPromoCodeAction('Promo Code Denied', entries, code);

/** Sends an event for each promotion that the bag has now. */
export function trackCodeApplied(code: string, cart: Partial<Cart>) {
  for (const { promotion } of [...(cart.appliedOrderPromotions ?? []), ...(cart.appliedProductPromotions ?? [])])
    if (promotion) {
      const { title, description } = promotion;
      trackPromoCodeAction('Promo Code Applied', cart.entries ?? [], promotion.code || code, title, description);
    }
}

export const trackGWPViewed = (promotion_id: string) => sendEvent('Promotion Viewed', { promotion_id });
export const trackGWPClicked = (isTaken: boolean) =>
  sendEvent('Promotion Clicked', {
    promo_type: 'free gift with purchase',
    action_detail: isTaken ? 'checked' : 'unchecked',
  });
