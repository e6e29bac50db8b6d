import dayjs from 'dayjs';
import { kv } from '@/platform/storage';
import { isRecord } from './isRecord';

export type StoredValue<T> = {
  /** What is missing, unreadable or refused by the phone counts as never stored. */
  get(): Promise<T | undefined>;
  /** Never rejects: what the phone refuses to store, for example on a full disk, lasts until the app ends. */
  set(value: T): Promise<void>;
  /** Never rejects either. */
  remove(): Promise<void>;
};

type Form<T> = { read: (text: string) => T | undefined; write: (value: T) => string };

/** Changes that the phone has refused. `null` stands for a removed value. */
const refused = new Map<string, string | null>();

async function change(key: string, text: string | null) {
  try {
    await (text === null ? kv.remove(key) : kv.set(key, text));
    refused.delete(key);
  } catch {
    refused.set(key, text);
  }
}

const storedValue = <T>(key: string, { read, write }: Form<T>): StoredValue<T> => ({
  get: async () => {
    try {
      const text = refused.has(key) ? refused.get(key) : await kv.get(key);
      return text ? read(text) : undefined;
    } catch {
      return undefined;
    }
  },
  set: async (value) => change(key, write(value)),
  remove: () => change(key, null),
});

export const storedText = (key: string) =>
  storedValue<string>(key, { read: (text) => text || undefined, write: (text) => text });

const storedFlag = (key: string) =>
  storedValue<boolean>(key, {
    read: (text) => (text === 'true' || text === 'false' ? text === 'true' : undefined),
    write: String,
  });

/** Data as JSON; `isValid` tells it from what an older app or another hand has left under the key. */
export const storedData = <T>(key: string, isValid: (data: unknown) => data is T) =>
  storedValue<T>(key, {
    read: (text) => {
      const data: unknown = JSON.parse(text);
      return isValid(data) ? data : undefined;
    },
    write: (data) => JSON.stringify(data),
  });

/** Names the conversation that the chat's page keeps on this phone, but not whose it is. */
export const chatConversation = storedText('chat_conversation');

export type LocationOverride = { latitude: string; longitude: string };
const isLocationOverride = (data: unknown): data is LocationOverride =>
  isRecord(data) && typeof data.latitude === 'string' && typeof data.longitude === 'string';

const trackingConsentKey = '@app_tracking_transparency';

const stored = {
  country: storedText('country'),
  language: storedText('language'),
  trackingConsent: storedFlag(trackingConsentKey),
  locationPermission: storedText('location_permission'),
  pushPermission: storedText('push_permission'),
  persistGatedCheckout: storedFlag('shouldPersistGatedCheckout'),
  scanToLearn: storedFlag('scan_to_learn_mode'),
  locationOverride: storedData('LOCATION_OVERRIDE', isLocationOverride),
  cartAbandonment: storedText('@cart_abandonment_timestamp'),
};

const textOf = async ({ get }: StoredValue<string>) => (await get()) ?? '';
const isOn = async ({ get }: StoredValue<boolean>) => (await get()) ?? false;

/** Preferences, answers and markers on this phone. Nothing secret: the store is not encrypted. */
export const appStorage = {
  cart: {
    getCartAbandonmentTimestamp: stored.cartAbandonment.get,
    setCartAbandonmentTimestamp: () => stored.cartAbandonment.set(dayjs().format('YYYY-MM-DDTHH:mm:ssZ')),
    clearCartAbandonmentTimestamp: () => stored.cartAbandonment.remove(),
  },
  country: {
    getCountry: () => textOf(stored.country),
    setCountry: (isoCode: string) => stored.country.set(isoCode),
  },
  language: {
    /** "fr_CA", or "en" alone. */
    getLanguage: () => textOf(stored.language),
    setLanguage: (code: string) => stored.language.set(code),
  },
  appTrackingTransparency: {
    getAppTrackingTransparency: stored.trackingConsent.get,
    setAppTrackingTransparency: (answer: boolean) => stored.trackingConsent.set(answer),
    /** A failed read counts as answered: nobody is asked twice because of it. */
    isAppTrackingTransparencySet: async () =>
      refused.has(trackingConsentKey) ||
      kv.get(trackingConsentKey).then(
        (text) => text !== null,
        () => true,
      ),
  },
  /** The answers are "true" and "false"; no text means never asked. */
  locationPermissions: {
    getLocationPermission: () => textOf(stored.locationPermission),
    setLocationPermission: (answer: string) => stored.locationPermission.set(answer),
  },
  pushNotificationPermission: {
    getPushPermission: () => textOf(stored.pushPermission),
    setPushPermission: (answer: string) => stored.pushPermission.set(answer),
  },
  gatedCheckout: {
    getShouldPersistGatedCheckout: () => isOn(stored.persistGatedCheckout),
    setShouldPersistGatedCheckout: (persist: boolean) => stored.persistGatedCheckout.set(persist),
  },
  scanToLearnMode: {
    getScanToLearnMode: () => isOn(stored.scanToLearn),
    setScanToLearnMode: (seen: boolean) => stored.scanToLearn.set(seen),
    clearScanToLearnMode: () => stored.scanToLearn.remove(),
  },
  location: {
    getLocationOverride: stored.locationOverride.get,
    setLocationOverride: (position: LocationOverride) => stored.locationOverride.set(position),
    deleteLocationOverride: stored.locationOverride.remove,
  },
};

/** What became of a free gift that is out of stock. */
export const storageKeys = { Dismissed: 'GWP_OOS_Dismissed', Checkbox: 'GWP_OOS_Checkbox' } as const;
type GiftFlagKey = (typeof storageKeys)[keyof typeof storageKeys];

/** The JSON text of {`itemCode`, `value`}. */
export const getGWPStoredFlag = (key: GiftFlagKey) => storedText(key).get();
/** What one has refused the next may want. */
export const forgetGifts = () => Promise.all(Object.values(storageKeys).map((key) => storedText(key).remove()));
export const setGWPStoredFlag = (key: GiftFlagKey, itemCode: string, value: boolean) =>
  storedText(key).set(JSON.stringify({ itemCode, value }));
