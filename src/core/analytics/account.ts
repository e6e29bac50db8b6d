import type { Properties } from '@/platform/analytics';
import { flushAndResetAnalytics, getGlobalProperties, identifyWithEvent, sanitize, trackWithEvent } from '.';
import { inBackground, sendNamedEvent, sendScreenView } from './send';

export const AnalyticsScreenName = {
  SettingsScreen: 'SettingsScreen',
  OrderHistoryScreen: 'OrderHistoryScreen',
  MemberIDScreen: 'MemberIDScreen',
} as const;

export const trackProfileOpenSubScreen = (name = '') =>
  sendScreenView(`account/${name}`, { ...getGlobalProperties(), sign_in_type: 'internal' });

export const trackOrderHistoryNavigation = (link_id: string): void => sendNamedEvent('Navigation Click', { link_id });

export const trackProfileResetPassword = () => sendNamedEvent('Password Reset Success', getGlobalProperties());

export const identifyUserTraits = (id: string, traits: Properties) =>
  inBackground(identifyWithEvent(id, sanitize(traits)));

/** Of a member who has gone, or whose session has ended. What cannot be told keeps nobody's name on the next events. */
export async function trackLogout(uid: string, traits: Properties, properties: Properties) {
  await Promise.allSettled([identifyWithEvent(uid, traits), trackWithEvent('Logout', properties)]);
  await flushAndResetAnalytics().catch(() => {});
}
