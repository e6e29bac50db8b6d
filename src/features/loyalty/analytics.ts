import { getGlobalProperties, sanitize, segmentClient } from '@/core/analytics';
import { sendInBackground, sendScreenView } from '@/core/analytics/send';
import type { Properties } from '@/platform/analytics';

const track = (event: string, properties: Properties) =>
  sendInBackground(segmentClient.track(event, sanitize({ ...properties, ...getGlobalProperties() })));

export const trackGoldLoopBenefitsInteraction = () => track('Navigation Click', { link_id: 'Your Gold Loop Benefits' });

export const trackQRclick = () => track('Navigation Click', { link_id: 'my account card qr' });

export const trackGoldLoopBenefitsTileClick = (action_detail: string, section: string) =>
  track('Loyalty Interface Interaction', { action_detail, section });

export const trackBenefitsScreen = (benefits: object) =>
  sendScreenView('account/gl_benefits', { benefits, ...getGlobalProperties() });

export const trackBenefitDetailsScreen = (title = '') => sendScreenView(`benefits/${title}`, getGlobalProperties());

/** The analytics reports use the misspelled name `beneit_id`, so it must stay. */
export const trackGoldLoopUserBenefitsTileClick = (benefit_name: string, beneit_id: string) =>
  track('Benefits Click', { benefit_name, beneit_id });
