import type { Subscription } from '@/platform/events';
import { stage } from '@/platform/stage';
import app from '../../../app.json';
import {
  type AppStatus,
  builtInEnvironment,
  type EnvironmentSwitcher,
  forwardStatusChanges,
  type Locale,
  type OS,
} from './core';
import { sharedDeviceMembers } from './window';

export { type AppStatus, constants, isThisMachine, type Locale, type OS, type Size } from './core';
export { afterInteractions, beginInteraction } from './interactions';
export { isMotionReduced, watchReducedMotion } from './motion';

const environmentKey = 'environment';
// Undefined in unit tests, which run in Node.
const pageLocation = globalThis.location as Location | undefined;
const requestedEnvironment = stage.start.env;
try {
  if (requestedEnvironment) globalThis.localStorage?.setItem(environmentKey, requestedEnvironment);
} catch {
  // If the storage is full, the requested environment is used but not remembered.
}

export const environment: EnvironmentSwitcher = {
  envName: requestedEnvironment ?? globalThis.localStorage?.getItem(environmentKey) ?? builtInEnvironment,
  setEnv: async (name) => {
    globalThis.localStorage?.setItem(environmentKey, name);
    // Removes the environment from the page's address. Otherwise it would replace the new choice after the reload.
    const address = new URL(globalThis.location.href);
    address.searchParams.delete('env');
    globalThis.history.replaceState(null, '', address);
  },
};

/** The host from which the browser loaded the app. Undefined on phones. */
export const pageHost: string | undefined = pageLocation?.host;

const { start } = stage;

/**
 * The default locale of each edition, except for VKA, which uses "en-US". The key is the first part of the
 * environment's name, such as "vke" in "vke_local".
 */
const defaultLocales: Record<string, string> = { vke: 'en-GB', merak: 'en-IN' };

/**
 * Returns the phone that the browser simulates. By default, it is an iPhone with the edition's default locale.
 * Parameters in the page's address can change this.
 */
function createPhoneSettings() {
  const os: OS = start.os === 'android' ? 'android' : 'ios';
  const osVersion = start.osVersion ?? (os === 'android' ? '33' : '18.0');
  return {
    os,
    osVersion,
    apiLevel: os === 'android' ? Number.parseInt(osVersion, 10) || 0 : 0,
    isTablet: start.tablet === '1',
    model: 'unknown',
    locale: start.locale ?? defaultLocales[environment.envName?.split('_', 1)[0] ?? ''] ?? 'en-US',
    country: start.country as string | undefined,
  };
}
type Phone = ReturnType<typeof createPhoneSettings>;

let phoneSettings = createPhoneSettings();

function localeOf(tag: string): Locale {
  const [languageCode = 'en', ...rest] = tag.split('-');
  return { languageCode, countryCode: rest.find((part) => /^[A-Z]{2}$/.test(part)) ?? '', languageTag: tag };
}

/** Getters, because the stage can change the simulated phone at any time. */
const phoneGetters = {
  get os() {
    return phoneSettings.os;
  },
  get osVersion() {
    return phoneSettings.osVersion;
  },
  get apiLevel() {
    return phoneSettings.apiLevel;
  },
  get isTablet() {
    return phoneSettings.isTablet;
  },
  get model() {
    return phoneSettings.model;
  },
};

// `Object.assign` keeps the getters. A spread would copy their current values.
export const device = Object.assign(phoneGetters, sharedDeviceMembers, {
  appVersion: app.expo.version,
  // The browser reports the size of the computer's screen.
  screen: sharedDeviceMembers.window,
  locales: (): Locale[] => phoneSettings.locale.split(',').map(localeOf),
  country: (): string | null => phoneSettings.country ?? (localeOf(phoneSettings.locale).countryCode || null),
  statusBarHeight: (): Promise<number> => stage.answer('device', 'statusBarHeight', [], 0),
});

const getPageStatus = (): AppStatus => (globalThis.document?.visibilityState === 'hidden' ? 'background' : 'active');
let stagedStatus: AppStatus | undefined;

export const appState = {
  current: (): AppStatus => stagedStatus ?? getPageStatus(),
  onChange: (handler: (status: AppStatus) => void): Subscription => {
    const send = forwardStatusChanges(appState.current(), handler);
    const turned = () => send(appState.current());
    const fromStage = stage.listen('device', 'appState', turned);
    globalThis.document?.addEventListener('visibilitychange', turned);
    return {
      remove: () => {
        fromStage.remove();
        globalThis.document?.removeEventListener('visibilitychange', turned);
      },
    };
  },
};

export const reload = async (): Promise<void> => {
  stage.record('device', 'reload', []);
  pageLocation?.reload();
};
/** Only records the call, because a web page cannot close itself. */
export const exitApp = (): void => stage.record('device', 'exitApp', []);
/** Does nothing, because browsers show no such banners. */
export const hideWarningBanners = (): void => {};
export const isScreenReaderOn = (): Promise<boolean> => stage.answer('device', 'isScreenReaderOn', [], false);

export function setPageLanguage(tag: string): void {
  if (globalThis.document) document.documentElement.lang = tag;
}

let liveRegion: HTMLElement | undefined;

/** Writes the text into a live region, an element whose changes are read out by screen readers. */
export function announce(text: string): void {
  stage.record('device', 'announce', [text]);
  if (!globalThis.document) return;
  if (!liveRegion) {
    liveRegion = document.createElement('div');
    liveRegion.setAttribute('aria-live', 'polite');
    liveRegion.style.cssText = 'position:absolute;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)';
    document.body.append(liveRegion);
  }
  liveRegion.textContent = '';
  const region = liveRegion;
  // If the same text is announced twice, screen readers notice the second one only if the live region was empty before.
  setTimeout(() => {
    region.textContent = text;
  }, 50);
}

// Registered before all other listeners, so that `appState.current()` returns the new status when they run.
stage.listen<AppStatus>('device', 'appState', (status) => {
  stagedStatus = status === getPageStatus() ? undefined : status;
});
stage.listen<Partial<Phone>>('device', 'change', (change) => {
  phoneSettings = { ...phoneSettings, ...change };
});
stage.onReset(() => {
  phoneSettings = createPhoneSettings();
  stagedStatus = undefined;
});
for (const status of ['background', 'active', 'inactive'] as const)
  stage.addButton('device', `The app becomes ${status}`, () => stage.emit('device', 'appState', status));
for (const [os, name] of [
  ['ios', 'an iPhone'],
  ['android', 'an Android phone'],
] as const)
  stage.addButton('device', `Start again as ${name}`, () => {
    const address = new URL(globalThis.location.href);
    address.searchParams.set('os', os);
    globalThis.location.assign(address);
  });
