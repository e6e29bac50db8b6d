import dayjs from 'dayjs';
import { keyValueStore } from '@/platform/storage';
import { isRecord } from './isRecord';

export type StoredValue<T> = {
  /** Resolves to `undefined` if the value is missing, invalid or cannot be read. */
  get(): Promise<T | undefined>;
  /**
   * Never rejects. If the phone cannot store the value, for example because the disk is full, the value is kept in
   * memory until the app ends.
   */
  set(value: T): Promise<void>;
  /** Never rejects. */
  remove(): Promise<void>;
};

type StoredFormat<T> = { read: (text: string) => T | undefined; write: (value: T) => string };

/** Changes that the phone could not store. `null` means that the value was removed. */
const unsavedChanges = new Map<string, string | null>();

async function saveChange(key: string, text: string | null) {
  try {
    await (text === null ? keyValueStore.remove(key) : keyValueStore.set(key, text));
    unsavedChanges.delete(key);
  } catch {
    unsavedChanges.set(key, text);
  }
}

const createStoredValue = <T>(key: string, { read, write }: StoredFormat<T>): StoredValue<T> => ({
  get: async () => {
    try {
      const text = unsavedChanges.has(key) ? unsavedChanges.get(key) : await keyValueStore.get(key);
      return text ? read(text) : undefined;
    } catch {
      return undefined;
    }
  },
  set: async (value) => saveChange(key, write(value)),
  remove: () => saveChange(key, null),
});

export const createStoredText = (key: string) =>
  createStoredValue<string>(key, { read: (text) => text || undefined, write: (text) => text });

const createStoredFlag = (key: string) =>
  createStoredValue<boolean>(key, {
    read: (text) => (text === 'true' || text === 'false' ? text === 'true' : undefined),
    write: String,
  });

/** Stores data as JSON. `isValid` rejects data in another format, which an older version of the app may have stored. */
export const createStoredData = <T>(key: string, isValid: (data: unknown) => data is T) =>
  createStoredValue<T>(key, {
    read: (text) => {
      const data: unknown = JSON.parse(text);
      return isValid(data) ? data : undefined;
    },
    write: (data) => JSON.stringify(data),
  });

/**
 * The id of this person's conversation on the chat page. If it is new, the page first deletes the conversation of the
 * previous person.
 */
export const chatConversationId = createStoredText('chat_conversation');

export type LocationOverride = { latitude: string; longitude: string };
const isLocationOverride = (data: unknown): data is LocationOverride =>
  isRecord(data) && typeof data.latitude === 'string' && typeof data.longitude === 'string';

const trackingConsentKey = '@app_tracking_transparency';

const storedValues = {
  country: createStoredText('country'),
  language: createStoredText('language'),
  trackingConsent: createStoredFlag(trackingConsentKey),
  locationPermission: createStoredText('location_permission'),
  pushPermission: createStoredText('push_permission'),
  persistGatedCheckout: createStoredFlag('shouldPersistGatedCheckout'),
  scanToLearn: createStoredFlag('scan_to_learn_mode'),
  locationOverride: createStoredData('LOCATION_OVERRIDE', isLocationOverride),
  cartAbandonment: createStoredText('@cart_abandonment_timestamp'),
};

const getTextOrEmpty = async ({ get }: StoredValue<string>) => (await get()) ?? '';
const getFlagOrFalse = async ({ get }: StoredValue<boolean>) => (await get()) ?? false;

/**
 * Settings and answers to consent questions on this phone. Never store secrets here, because the storage is not
 * encrypted.
 */
export const appStorage = {
  cart: {
    getCartAbandonmentTimestamp: storedValues.cartAbandonment.get,
    setCartAbandonmentTimestamp: () => storedValues.cartAbandonment.set(dayjs().format('YYYY-MM-DDTHH:mm:ssZ')),
    clearCartAbandonmentTimestamp: () => storedValues.cartAbandonment.remove(),
  },
  country: {
    getCountry: () => getTextOrEmpty(storedValues.country),
    setCountry: (isoCode: string) => storedValues.country.set(isoCode),
  },
  language: {
    /** A code such as "fr_CA" or "en". */
    getLanguage: () => getTextOrEmpty(storedValues.language),
    setLanguage: (code: string) => storedValues.language.set(code),
  },
  appTrackingTransparency: {
    getAppTrackingTransparency: storedValues.trackingConsent.get,
    setAppTrackingTransparency: (answer: boolean) => storedValues.trackingConsent.set(answer),
    /** If the storage cannot be read, the question counts as answered, so that the shopper is not asked again. */
    isAppTrackingTransparencySet: async () =>
      unsavedChanges.has(trackingConsentKey) ||
      keyValueStore.get(trackingConsentKey).then(
        (text) => text !== null,
        () => true,
      ),
  },
  /** The answers are "true" and "false". An empty text means that the shopper was never asked. */
  locationPermissions: {
    getLocationPermission: () => getTextOrEmpty(storedValues.locationPermission),
    setLocationPermission: (answer: string) => storedValues.locationPermission.set(answer),
  },
  pushNotificationPermission: {
    getPushPermission: () => getTextOrEmpty(storedValues.pushPermission),
    setPushPermission: (answer: string) => storedValues.pushPermission.set(answer),
  },
  gatedCheckout: {
    getShouldPersistGatedCheckout: () => getFlagOrFalse(storedValues.persistGatedCheckout),
    setShouldPersistGatedCheckout: (persist: boolean) => storedValues.persistGatedCheckout.set(persist),
  },
  scanToLearnMode: {
    getScanToLearnMode: () => getFlagOrFalse(storedValues.scanToLearn),
    setScanToLearnMode: (isSeen: boolean) => storedValues.scanToLearn.set(isSeen),
    clearScanToLearnMode: () => storedValues.scanToLearn.remove(),
  },
  location: {
    getLocationOverride: storedValues.locationOverride.get,
    setLocationOverride: (position: LocationOverride) => storedValues.locationOverride.set(position),
    deleteLocationOverride: storedValues.locationOverride.remove,
  },
};

/** The storage keys for the shopper's decisions about a free gift. */
export const storageKeys = { Dismissed: 'GWP_OOS_Dismissed', Checkbox: 'GWP_OOS_Checkbox' } as const;
type GiftFlagKey = (typeof storageKeys)[keyof typeof storageKeys];

/** Resolves to the shopper's decision about a free gift: JSON text with the fields `itemCode` and `value`. */
export const getGWPStoredFlag = (key: GiftFlagKey) => createStoredText(key).get();
/** Call this at log-out, because the next person may want a gift that the member has declined. */
export const forgetGiftDecisions = () =>
  Promise.all(Object.values(storageKeys).map((key) => createStoredText(key).remove()));
export const setGWPStoredFlag = (key: GiftFlagKey, itemCode: string, value: boolean) =>
  createStoredText(key).set(JSON.stringify({ itemCode, value }));
