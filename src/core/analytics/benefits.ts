import { getGlobalProperties } from '.';
import { sendEvent } from './send';

type BenefitLink = Record<
  'benefit_name' | 'benefit_id' | 'benefit_category' | 'promo_group_id' | 'link_id' | 'link_text',
  string
>;

/** A button of a benefit was pressed, on its tile or on its page. */
export const trackGoldLoopBenefitsDetailsCTA = (link: BenefitLink) =>
  sendEvent('Benefits Content Clicked', { ...link, ...getGlobalProperties() });

/** A member could not be given the address of his offer. */
export const trackRedeemNowCTAHidden = () => sendEvent('Apple Music CTA Hidden', getGlobalProperties());
