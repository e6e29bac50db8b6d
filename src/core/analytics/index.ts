import dayjs from 'dayjs';
import isPlainObject from 'lodash/isPlainObject';
import { env, isVka } from '@/env';
import { tr } from '@/i18n';
import { analytics, type Properties } from '@/platform/analytics';
import { md5 } from '@/platform/crypto';
import { device } from '@/platform/device';
import { mask } from '@/platform/stage';
import { dates } from '@/platform/text';
import type { User as Member } from '@/records/user';
import { BaseStore } from '../baseStore';
import { trimRequestUrl } from '../errors/trimRequestUrl';
import { NavigationService } from '../navigation';
import { User } from '../user';

const client = analytics.create({
  writeKey: env.app.segment.key,
  trackAppLifecycleEvents: true,
  // Links may contain tokens for resetting a password. The app sends its own events for links, with these tokens
  // masked.
  trackDeepLinks: false,
  debug: false,
});

// Keep this sequence: the first plugin adds the session number, and the second one forwards the event.
client.add({ name: 'AmplitudeSession' });
client.add({ name: 'Firebase' });

/** All events are sent through this client, because it masks secrets. */
export const segmentClient = {
  ...client,
  track: (name: string, properties?: Properties) => client.track(name, mask(properties)),
  screen: (name: string, properties?: Properties) => client.screen(name, mask(properties)),
  identify: (id: string, traits?: Properties) => client.identify(id, mask(traits)),
};

/** The option that makes text lookups return English. Events always contain English texts. */
export const AnalyticsLocale = { locale: 'en' } as const;

/** A text lookup that always returns English, for functions that take a text lookup as a parameter. */
export const analyticsTexts = tr.in(AnalyticsLocale.locale);

/** Removes undefined and null values and empty texts, also from nested records. Arrays are not changed. */
export function sanitize(properties: Properties): Properties {
  const cleaned = Object.entries(properties)
    .filter(([, value]) => value !== undefined && value !== null && value !== '')
    .map(([name, value]) => [name, isPlainObject(value) ? sanitize(value as Properties) : value]);
  return Object.fromEntries(cleaned);
}

/** Returns a hash of the member's login id, for outside services that must not get the login id itself. */
export const hashMemberId = (uid: string) => md5(uid);

export function getCustomerProperties() {
  const { uid, customerId, loyaltyCustomer, onBoarded } = User.user ?? {};
  return {
    customer_user_id: uid ? hashMemberId(uid) : 'anonymous',
    customer_vell_id: customerId || env.app.vells.anonymousVellId,
    customer_account_type: uid ? 'hybris' : 'anonymous',
    customer_auth_status: uid ? 'authenticated' : 'guest',
    customer_city: '-',
    customer_state: '-',
    customer_loyalty_user: loyaltyCustomer ? 'logged in' : '-',
    customer_loyalty_onboarded: onBoarded ? 'Y' : 'N',
    customer_loyalty_geo: env.app.regionCode,
  };
}

export const getGlobalProperties = () => ({
  brand: 'Vell',
  internal_campaign_code: '-',
  experience: 'Mobile App',
  country: BaseStore.getCountry()?.name ?? '-',
  currency: User.user?.currency?.isocode ?? '-',
  language: User.user?.language?.isocode ?? '-',
  app_id: 'Vell',
  time: dates.toZone(dayjs(), 'America/Los_Angeles', 'M/D/YYYY, h:mm:ss A'),
  device_type: device.isTablet ? 'tablet' : 'phone',
  screen_name: NavigationService.currentScreen,
  screen_type: NavigationService.currentScreen,
  department: '-',
  device_model: device.model,
  app_name: isVka ? 'rez.ozovodezozidezarededove' : 'vuv.vell.vellsallday',
  finding_method: 'browse',
  breadcrumb: '-',
  ...getCustomerProperties(),
});

export const trackWithEvent = (event: string, properties: Properties) =>
  segmentClient.track(event, sanitize({ ...properties, event }));

export const identifyWithEvent = (id: string, traits: Properties) => segmentClient.identify(hashMemberId(id), traits);

export async function identifyOnUserFetch({ uid }: Partial<Member>) {
  if (uid) await identifyWithEvent(uid, { customer_auth_status: 'authenticated' });
}

export const trackError = (message: string) =>
  trackWithEvent('Error Message', { ...getGlobalProperties(), error_message: message });

export const trackGenericError = (error: { errorMessage: string; api?: string; statusCode?: number }) =>
  trackWithEvent('Error Message', {
    error_message: error.errorMessage,
    api: error.api && trimRequestUrl(error.api),
    status: error.statusCode,
  });

/** In milliseconds. After this time, the analytics client is reset even if the service has not answered. */
const flushTimeout = 5000;

/**
 * Sends the member's last events, and then resets the analytics client. Resets it even if sending fails, because the
 * next events may belong to another person.
 */
export async function flushAndResetAnalytics(lastEvents?: Promise<unknown>) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise((resolve) => {
    timer = setTimeout(resolve, flushTimeout);
  });
  try {
    await Promise.race([Promise.resolve(lastEvents).then(segmentClient.flush), tooLate]);
  } finally {
    clearTimeout(timer);
    await segmentClient.reset();
  }
}
