import { getGlobalProperties } from '@/core/analytics';
import { sendNamedEvent, sendEvent as track } from '@/core/analytics/send';

export const trackGiftCardExpand = () => track('Giftcard Payment Expand', getGlobalProperties());

const createAmountTracker = (event: string) => (gc_amount: number) =>
  track(event, { gc_amount, ...getGlobalProperties() });
export const trackGiftCardApplied = createAmountTracker('Giftcard Payment Applied');
export const trackGiftCardRemoved = createAmountTracker('Giftcard Payment Removed');

export const trackGiftCardError = (error_message: string) => track('Error Message', { error_message });

/** Reports the selected value of a card in the same way as the size of a product. */
export const trackGiftCardValue = (selected_size: string) =>
  sendNamedEvent('Size Tile Click', { size_type: 'single', selected_size, ...getGlobalProperties() });

export const trackGiftCardCheckBalance = () => track('Gift Card Check Balance', getGlobalProperties());
export const trackGiftCardHelpLinkClick = () => track('GiftCard Help Click');
