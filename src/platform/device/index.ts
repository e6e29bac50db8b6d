import { reloadAppAsync } from 'expo';
import { nativeApplicationVersion } from 'expo-application';
import { DeviceType, deviceType, modelName, osVersion, platformApiLevel } from 'expo-device';
import { getLocales } from 'expo-localization';
import * as SecureStore from 'expo-secure-store';
import { AccessibilityInfo, AppState, BackHandler, LogBox, Platform, StatusBar } from 'react-native';
import type { Subscription } from '@/platform/events';
import {
  type AppStatus,
  builtInEnvironment,
  type EnvironmentSwitcher,
  forwardStatusChanges,
  type Locale,
  type OS,
} from './core';
import { sharedDeviceMembers } from './window';

export { type AppStatus, constants, isThisMachine, type Locale, type OS } from './core';
export { afterInteractions, beginInteraction } from './interactions';
export { isMotionReduced, watchReducedMotion } from './motion';

const environmentKey = 'environment';

// Uses the secure storage, because `keyValueStore` cannot be read synchronously while the script loads.
export const environment: EnvironmentSwitcher = {
  envName: SecureStore.getItem(environmentKey) ?? builtInEnvironment,
  setEnv: (name) => SecureStore.setItemAsync(environmentKey, name),
};

/** The host from which the browser loaded the app. Undefined on phones. */
export const pageHost: string | undefined = undefined;

export const device = {
  ...sharedDeviceMembers,
  os: Platform.OS as OS,
  osVersion: osVersion ?? 'unknown',
  apiLevel: platformApiLevel ?? 0,
  isTablet: deviceType === DeviceType.TABLET,
  model: modelName ?? 'unknown',
  appVersion: nativeApplicationVersion ?? 'unknown',
  locales: (): Locale[] =>
    getLocales().map(({ languageCode, regionCode, languageTag }) => ({
      languageCode: languageCode ?? '',
      countryCode: regionCode ?? '',
      languageTag,
    })),
  country: (): string | null => getLocales()[0].regionCode,
  statusBarHeight: async (): Promise<number> => StatusBar.currentHeight ?? sharedDeviceMembers.topInset,
};

const getCurrentStatus = () => (AppState.currentState === 'unknown' ? 'active' : AppState.currentState) as AppStatus;

export const appState = {
  current: getCurrentStatus,
  onChange: (handler: (status: AppStatus) => void): Subscription => {
    const send = forwardStatusChanges(getCurrentStatus(), handler);
    return AppState.addEventListener('change', (status) => send(status as AppStatus));
  },
};

export const reload = (): Promise<void> => reloadAppAsync();
/** Works only on Android. iOS does not let an app end itself. */
export const exitApp = (): void => BackHandler.exitApp();
/** Hides the banners with which debug builds cover the screen after each warning or error in the console. */
export const hideWarningBanners = (): void => LogBox.ignoreAllLogs();
export const isScreenReaderOn = (): Promise<boolean> => AccessibilityInfo.isScreenReaderEnabled();
/** Does nothing on phones, because screen readers use the phone's language there. */
export const setPageLanguage = (_tag: string): void => {};
/** On iOS, the screen reader finishes its current text first, such as the name of the pressed button. */
export const announce = (text: string): void =>
  AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });
