import dayjs from 'dayjs';
import { kv } from '@/platform/storage';
import { isRecord } from './isRecord';

export type StoredValue<T> = {
  /** What is missing, unreadable or refused by the phone counts as never stored. */
  get(): Promise<T | undefined>;
  /** Like `remove`, it rejects when the phone refuses. */
  set(value: T): Promise<void>;
  remove(): Promise<void>;
};

type Form<T> = { read: (text: string) => T | undefined; write: (value: T) => string };

/** Values that could not be stored, for example on a full disk. They last until the app ends. */
const unkept = new Map<string, string>();

const storedValue = <T>(key: string, { read, write }: Form<T>): StoredValue<T> => ({
  get: async () => {
    try {
      const text = unkept.get(key) ?? (await kv.get(key));
      return text === null ? undefined : read(text);
    } catch {
      return undefined;
    }
  },
  set: async (value) => {
    const text = write(value);
    await kv.set(key, text).then(
      () => unkept.delete(key),
      () => unkept.set(key, text),
    );
  },
  remove: () => {
    unkept.delete(key);
    return kv.remove(key);
  },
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

const stored = {
  country: storedText('country'),
  language: storedText('language'),
  trackingConsent: storedFlag('@app_tracking_transparency'),
  locationPermission: storedText('location_permission'),
  pushPermission: storedText('push_permission'),
  persistGatedCheckout: storedFlag('shouldPersistGatedCheckout'),
  scanToLearn: storedFlag('scan_to_learn_mode'),
  locationOverride: storedData('LOCATION_OVERRIDE', isLocationOverride),
  cartAbandonment: storedText('@cart_abandonment_timestamp'),
};

const textOf = async ({ get }: StoredValue<string>) => (await get()) ?? '';
const isOn = async ({ get }: StoredValue<boolean>) => (await get()) ?? false;

/** For preferences and markers that the app can do without. */
const tolerantly = (write: Promise<void>) => write.catch(() => {});

/** Preferences, answers and markers on this phone. Nothing secret: the store is not encrypted. */
export const appStorage = {
  cart: {
    getCartAbandonmentTimestamp: stored.cartAbandonment.get,
    setCartAbandonmentTimestamp: () => tolerantly(stored.cartAbandonment.set(dayjs().format('YYYY-MM-DDTHH:mm:ssZ'))),
    clearCartAbandonmentTimestamp: () => tolerantly(stored.cartAbandonment.remove()),
  },
  country: {
    getCountry: () => textOf(stored.country),
    setCountry: (isoCode: string) => tolerantly(stored.country.set(isoCode)),
  },
  language: {
    /** "fr_CA", or "en" alone. */
    getLanguage: () => textOf(stored.language),
    setLanguage: (code: string) => tolerantly(stored.language.set(code)),
  },
  appTrackingTransparency: {
    getAppTrackingTransparency: stored.trackingConsent.get,
    setAppTrackingTransparency: (answer: boolean) => tolerantly(stored.trackingConsent.set(answer)),
    /** A failed read counts as answered: nobody is asked twice because of it. */
    isAppTrackingTransparencySet: () =>
      kv.get('@app_tracking_transparency').then(
        (text) => text !== null,
        () => true,
      ),
  },
  /** The answers are "true" and "false"; no text means never asked. */
  locationPermissions: {
    getLocationPermission: () => textOf(stored.locationPermission),
    setLocationPermission: (answer: string) => tolerantly(stored.locationPermission.set(answer)),
  },
  pushNotificationPermission: {
    getPushPermission: () => textOf(stored.pushPermission),
    setPushPermission: (answer: string) => tolerantly(stored.pushPermission.set(answer)),
  },
  gatedCheckout: {
    getShouldPersistGatedCheckout: () => isOn(stored.persistGatedCheckout),
    setShouldPersistGatedCheckout: (persist: boolean) => tolerantly(stored.persistGatedCheckout.set(persist)),
  },
  scanToLearnMode: {
    getScanToLearnMode: () => isOn(stored.scanToLearn),
    setScanToLearnMode: (seen: boolean) => tolerantly(stored.scanToLearn.set(seen)),
    clearScanToLearnMode: () => tolerantly(stored.scanToLearn.remove()),
  },
  location: {
    getLocationOverride: stored.locationOverride.get,
    setLocationOverride: (position: LocationOverride) => tolerantly(stored.locationOverride.set(position)),
    deleteLocationOverride: stored.locationOverride.remove,
  },
};

/** What became of a free gift that is out of stock. */
export const storageKeys = { Dismissed: 'GWP_OOS_Dismissed', Checkbox: 'GWP_OOS_Checkbox' } as const;
type GiftFlagKey = (typeof storageKeys)[keyof typeof storageKeys];

/** The JSON text of {`itemCode`, `value`}. */
export const getGWPStoredFlag = (key: GiftFlagKey) => storedText(key).get();
/** What one has refused the next may want. */
export const forgetGifts = () => Promise.all(Object.values(storageKeys).map((key) => kv.remove(key)));
export const setGWPStoredFlag = (key: GiftFlagKey, itemCode: string, value: boolean) =>
  tolerantly(storedText(key).set(JSON.stringify({ itemCode, value })));
