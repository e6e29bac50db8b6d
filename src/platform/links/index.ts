import { Linking, Platform, Settings } from 'react-native';
import type { Subscription } from '@/platform/events';
import app from '../../../app.json';
import { isOwnLink, type Links, type Shortcut, type Shortcuts } from './core';
import { getShortcutTitles } from './shortcutTitles';

export { type DeepLink, deepLinks, type Links, type Shortcut, type Shortcuts } from './core';

export const links: Links = {
  initial: async () => (await Linking.getInitialURL()) ?? null,
  onUrl: (handler) => Linking.addEventListener('url', handler),
  canOpen: async (url) => isOwnLink(url) || Linking.canOpenURL(url),
  open: async (url) => {
    await Linking.openURL(url);
  },
  openAppSettings: () => Linking.openSettings(),
};

type Action = { id: string };
// The types are declared here, because the type check for the browser (`tsconfig.web.json`) finds the browser version
// of the package, which lacks these members.
const quickActions: {
  initial?: Action;
  addListener(handler: (action: Action) => void): Subscription;
  setItems(items: (Action & { title: string; icon: string })[]): Promise<void>;
} = require('expo-quick-actions');

/**
 * The phone's id of a shortcut is the app's id with the type at the end, as in "vuv.vell.vellsallday.contact". Returns
 * only the type, ".contact".
 */
const createShortcut = (id: string): Shortcut => ({ type: `.${id.split('.').at(-1)}` });

/** On iOS, the package misses the shortcut that starts the app, so the native project stores it in `Settings`. */
const getInitialShortcutId = () =>
  Platform.OS === 'ios' ? (Settings.get('initialShortcut') as string | undefined) : quickActions.initial?.id;
let isInitialShortcutRead = false;

/** iOS reads the shortcuts from the native project. On Android, the app must declare them. */
function declareShortcuts() {
  if (Platform.OS !== 'android') return;
  const titles = getShortcutTitles();
  const items = app.expo.ios.infoPlist.UIApplicationShortcutItems.map((item) => {
    const id = item.UIApplicationShortcutItemType;
    const title = titles[item.UIApplicationShortcutItemTitle] ?? '';
    return { id, title, icon: `shortcut_${id.split('.').at(-1)}` };
  });
  quickActions.setItems(items).catch((error: unknown) => console.warn('No shortcuts', error));
}

export const shortcuts: Shortcuts = {
  async initial() {
    const id = isInitialShortcutRead ? undefined : getInitialShortcutId();
    isInitialShortcutRead = true;
    return id ? createShortcut(id) : null;
  },
  on(handler) {
    declareShortcuts();
    return quickActions.addListener(({ id }) => handler(createShortcut(id)));
  },
};
