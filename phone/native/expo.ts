import { coverApp, returnToApp } from './appStatus.ts';
import { startTimer } from './clock.ts';
import { showDialog } from './dialogs.ts';
import { createModuleFinder, type Module } from './modules.ts';
import { asyncResult, isAndroid, sendSignal, settings } from './signals.ts';
import { secureStore } from './storage.ts';

type Listener = (...values: unknown[]) => void;

class EventEmitter {
  #listeners = new Map<string, Set<Listener>>();

  addListener(event: string, listener: Listener) {
    const listeners = this.#listeners.get(event) ?? new Set();
    this.#listeners.set(event, listeners.add(listener));
    return { remove: () => listeners.delete(listener) };
  }
  removeListener(event: string, listener: Listener) {
    this.#listeners.get(event)?.delete(listener);
  }
  removeAllListeners(event: string) {
    this.#listeners.delete(event);
  }
  emit(event: string, ...values: unknown[]) {
    for (const listener of this.#listeners.get(event) ?? []) listener(...values);
  }
  listenerCount(event: string) {
    return this.#listeners.get(event)?.size ?? 0;
  }
}
class NativeModule extends EventEmitter {}
class SharedObject extends EventEmitter {
  release() {}
}
class SharedRef extends SharedObject {}

class VideoPlayer extends SharedObject {
  play() {}
  pause() {}
  replay() {}
  seekBy() {}
  replace() {}
  replaceAsync = () => asyncResult();
  generateThumbnailsAsync = () => asyncResult([]);
}

const loadedFonts = new Set(isAndroid ? ['Arial', 'Interstate-Regular'] : ['Arimo-Regular', 'Overpass-Regular']);
function loadFont(name: string) {
  loadedFonts.add(name);
  return asyncResult();
}

function randomBytes(count: number) {
  const bytes = new Uint8Array(count);
  return bytes.map(() => Math.floor(Math.random() * 256));
}

/**
 * Simulates a permission. The phone asks the shopper until they have allowed it, or have refused it once on iOS or
 * twice on Android.
 */
function createPermission(name: string) {
  let refusals = 0;
  let answer = { granted: false, status: 'undetermined', canAskAgain: true, expires: 'never' };
  const request = () =>
    new Promise((resolve) => {
      const end = () => {
        returnToApp();
        resolve(answer);
      };
      const isOpen = answer.canAskAgain && !answer.granted;
      if (!isOpen && !isAndroid) return resolve(answer);
      coverApp();
      // Android covers the app for a moment even if no dialog opens.
      if (!isOpen) return startTimer(end, 20);
      const refuse = () => {
        refusals += 1;
        answer = { ...answer, status: 'denied', canAskAgain: isAndroid && refusals < 2 };
        end();
      };
      const allow = () => {
        answer = { ...answer, status: 'granted', granted: true };
        end();
      };
      showDialog({ text: `May the app use ${name}?`, buttons: { allow, refuse } });
    });
  return [() => asyncResult(answer), request] as const;
}

const [getPlace, askPlace] = createPermission('your place');
const [getNotices, askNotices] = createPermission('notifications');
const [getCamera, askCamera] = createPermission('the camera');
const [getTracking, askTracking] = createPermission('what you do elsewhere');
const rejectPosition = () => Promise.reject(new Error('The position is unknown'));

const modules: Record<string, Module | null> = {
  ExponentConstants: {
    statusBarHeight: 24,
    manifest: JSON.stringify(settings.app),
    executionEnvironment: 'bare',
    sessionId: 'session',
    systemFonts: [],
  },
  ExpoApplication: { nativeApplicationVersion: '6.10.1', nativeBuildVersion: '6011000' },
  ExpoDevice: { isDevice: true, modelName: 'A phone', deviceType: 1, osVersion: '16', platformApiLevel: 36 },
  ExpoLocalization: {
    getLocales: () => [
      { languageCode: 'en', languageTag: `en-${settings.country}`, regionCode: settings.country, textDirection: 'ltr' },
    ],
    getCalendars: () => [{ timeZone: 'UTC' }],
  },
  ExpoSecureStore: secureStore,
  ExpoCrypto: {
    getRandomBytes: randomBytes,
    getRandomValues(bytes: Uint8Array) {
      bytes.set(randomBytes(bytes.length));
      return bytes;
    },
    randomUUID: () => '00000000-0000-4000-8000-000000000000',
  },
  ExpoFontLoader: { getLoadedFonts: () => [...loadedFonts], loadAsync: loadFont, loadFontFamilyAsync: loadFont },
  ExpoAsset: { downloadAsync: (address: string) => asyncResult(address) },
  ExpoLocation: {
    getForegroundPermissionsAsync: getPlace,
    requestForegroundPermissionsAsync: askPlace,
    getBackgroundPermissionsAsync: getPlace,
    requestBackgroundPermissionsAsync: askPlace,
    getLastKnownPositionAsync: () => asyncResult(null),
    getCurrentPositionAsync: rejectPosition,
  },
  ExpoNotificationPermissionsModule: { getPermissionsAsync: getNotices, requestPermissionsAsync: askNotices },
  ExpoNotificationsEmitter: {
    getLastNotificationResponse: () => null,
    getLastNotificationResponseAsync: () => asyncResult(null),
  },
  ExpoBadgeModule: { getBadgeCountAsync: () => asyncResult(0), setBadgeCountAsync: () => asyncResult(true) },
  ExpoCamera: { getCameraPermissionsAsync: getCamera, requestCameraPermissionsAsync: askCamera },
  ExpoTrackingTransparency: isAndroid
    ? null
    : { getPermissionsAsync: getTracking, requestPermissionsAsync: askTracking },
  ExpoStoreReview: { isAvailableAsync: () => asyncResult(false), requestReview: () => asyncResult() },
  ExpoBrightness: { getBrightnessAsync: () => asyncResult(0.5), setBrightnessAsync: () => asyncResult() },
  ExpoQuickActions: { initial: null, maxCount: 4, setItems: () => asyncResult(), isSupported: () => asyncResult(true) },
  ExpoVideo: { VideoPlayer, VideoThumbnail: SharedRef, isPictureInPictureSupported: () => false },
  ExpoFetchModule: { NativeRequest: SharedObject, NativeResponse: SharedObject },
  ExpoCryptoAES: { EncryptionKey: SharedObject, SealedData: SharedObject },
};

const absentModulePattern = /^Expo(Updates|Go|TopicSubscriptionModule|FontUtils|DomWebView)$|^(?!Expo|Notif)/;

const findModule = createModuleFinder(
  Object.fromEntries(
    Object.entries(modules).map(([name, module]) => [name, module && Object.assign(new NativeModule(), module)]),
  ) as typeof modules,
  (name) => absentModulePattern.test(name),
);

export const expo = {
  EventEmitter,
  NativeModule,
  SharedObject,
  SharedRef,
  cacheDir: '',
  documentsDir: '',
  modules: new Proxy(
    {},
    { get: (_modules, name) => (typeof name === 'string' ? (findModule(name) ?? undefined) : undefined) },
  ),
  getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
  reloadAppAsync() {
    sendSignal({ kind: 'opened', text: 'the app anew' });
    return asyncResult();
  },
  uuidv4: () => '00000000-0000-4000-8000-000000000000',
  uuidv5: () => '00000000-0000-5000-8000-000000000000',
};
