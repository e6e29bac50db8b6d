import type { Properties } from '@/platform/analytics';
import { flushAndResetAnalytics, getGlobalProperties, identifyWithEvent, sanitize, trackWithEvent } from '.';
import { sendInBackground, sendNamedEvent, sendScreenView } from './send';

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
  sendInBackground(identifyWithEvent(id, sanitize(traits)));

/**
 * Sends the last events of a member who has logged out or whose session has ended. The analytics client is reset even
 * if the events fail, so that the next person's events do not carry this member's id.
 */
export async function trackLogout(uid: string, traits: Properties, properties: Properties) {
  const lastEvents = Promise.allSettled([identifyWithEvent(uid, traits), trackWithEvent('Logout', properties)]);
  await flushAndResetAnalytics(lastEvents).catch(() => {});
}
