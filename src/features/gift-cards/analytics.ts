import { getGlobalProperties } from '@/core/analytics';
import { sendEvent as track } from '@/core/analytics/send';

export const trackGiftCardExpand = () => track('Giftcard Payment Expand', getGlobalProperties());

const trackAmount = (event: string) => (gc_amount: number) => track(event, { gc_amount, ...getGlobalProperties() });
export const trackGiftCardApplied = trackAmount('Giftcard Payment Applied');
export const trackGiftCardRemoved = trackAmount('Giftcard Payment Removed');

export const trackGiftCardError = (error_message: string) => track('Error Message', { error_message });

export const trackGiftCardCheckBalance = () => track('Gift Card Check Balance', getGlobalProperties());
export const trackGiftCardHelpLinkClick = () => track('GiftCard Help Click');
