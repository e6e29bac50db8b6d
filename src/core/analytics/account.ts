import type { Properties } from '@/platform/analytics';
import { getGlobalProperties, identifyWithEvent, sanitize, segmentClient, trackWithEvent } from '.';

export const AnalyticsScreenName = {
  SettingsScreen: 'SettingsScreen',
  OrderHistoryScreen: 'OrderHistoryScreen',
  MemberIDScreen: 'MemberIDScreen',
} as const;

const warn = (text: string) => (error: unknown) => console.warn(text, error);
const profileFailure = warn('Analytics profile failed to track: ');

export const trackProfileOpenSubScreen = (name = '') =>
  segmentClient
    .screen(`account/${name}`, sanitize({ ...getGlobalProperties(), sign_in_type: 'internal' }))
    .catch(profileFailure);

export const trackProfileResetPassword = () =>
  trackWithEvent('Password Reset Success', getGlobalProperties()).catch(profileFailure);

export const identifyUserTraits = (id: string, traits: Properties) =>
  identifyWithEvent(id, sanitize(traits)).catch(warn('Analytics failed to track: '));
