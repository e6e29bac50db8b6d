import { getGlobalProperties } from '.';
import { sendEvent } from './send';

type BenefitLink = Record<
  'benefit_name' | 'benefit_id' | 'benefit_category' | 'promo_group_id' | 'link_id' | 'link_text',
  string
>;

/** The shopper has pressed a button of a benefit, on its tile or on its page. */
export const trackGoldLoopBenefitsDetailsCTA = (link: BenefitLink) =>
  sendEvent('Benefits Content Clicked', { ...link, ...getGlobalProperties() });

/** The offer's button is missing, because the member's link could not be loaded. */
export const trackRedeemNowCTAHidden = () => sendEvent('Apple Music CTA Hidden', getGlobalProperties());
