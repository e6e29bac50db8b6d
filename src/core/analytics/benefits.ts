import { getGlobalProperties } from '.';
import { sendEvent } from './send';

type BenefitLink = Record<
  'benefit_name' | 'benefit_id' | 'benefit_category' | 'promo_group_id' | 'link_id' | 'link_text',
  string
>;

/** Sends an event when the shopper has pressed a benefit's button, on the benefit's tile or page. */
export const trackGoldLoopBenefitsDetailsCTA = (link: BenefitLink) =>
  sendEvent('Benefits Content Clicked', { ...link, ...getGlobalProperties() });

/**
 * Sends an event if the button for redeeming an offer is hidden because the member's link to the offer was not loaded.
 */
export const trackRedeemNowCTAHidden = () => sendEvent('Apple Music CTA Hidden', getGlobalProperties());
