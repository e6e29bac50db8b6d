import { getGlobalProperties, identifyWithEvent, sanitize } from '@/core/analytics';
import { sendInBackground, sendNamedEvent as track } from '@/core/analytics/send';
import type { Properties } from '@/platform/analytics';
import { dates } from '@/platform/text';

const signInEventProperties = { interaction_type: 'Sign-in Module' };

export const trackSignInImpression = () =>
  track('App Impression', { ...signInEventProperties, ...getGlobalProperties() });

export const trackSignInInteraction = (interaction_name: string) =>
  track('App Interaction', { ...signInEventProperties, interaction_name, ...getGlobalProperties() });

export const trackSeeTheLatestClick = () =>
  track('App Interaction', {
    ...getGlobalProperties(),
    interaction_name: 'See the Latest Click',
    ...signInEventProperties,
  });

type LoginSuccess = {
  signInType: string;
  socialSignInProvider?: string;
  customerLoyaltyUser: 'logged in' | 'signed up';
  customerLoyaltyOnboarded?: string;
  customerLoyaltyGeo?: string;
};

/**
 * Lists all fields of `login`, so that missing ones are not sent at all. Otherwise, the event would contain the guest's
 * values from the global properties.
 */
export const trackLoginSuccess = (login: LoginSuccess) =>
  track('Login Success', {
    ...getGlobalProperties(),
    sign_in_type: login.signInType,
    social_sign_in_provider: login.socialSignInProvider,
    customer_loyalty_user: login.customerLoyaltyUser,
    customer_loyalty_onboarded: login.customerLoyaltyOnboarded,
    customer_loyalty_geo: login.customerLoyaltyGeo,
  });

export const trackForgotPassword = () => track('Forgot Password Click', getGlobalProperties());

export const trackLogin = (event: string, properties: Properties) =>
  track(event, { ...getGlobalProperties(), ...properties });

/** `birthday` is "MM/YYYY". It is sent as a date in UTC, as the marketing service expects. */
export function identifyLoginSuccess(email: string, birthday?: string) {
  const day = birthday ? dates.parse(birthday.replace('/', '/01/'), 'MM/DD/YYYY')?.utc(true).toDate() : undefined;
  sendInBackground(identifyWithEvent(email, sanitize({ email, birthday: day })));
}

export const trackLanguageChange = (prior_language: string, current_language: string) =>
  track('Change Language Submit', { ...getGlobalProperties(), prior_language, current_language });

export const trackCountryChange = (prior_country: string, current_country: string) =>
  track('Change Country Submit', { ...getGlobalProperties(), prior_country, current_country });
