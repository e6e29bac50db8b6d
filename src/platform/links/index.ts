import { Linking } from 'react-native';
import type { Sub } from '@/platform/events';
import { isOwnLink, type Links, type Shortcut, type Shortcuts } from './core';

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
// Checked for the browser, the package has none of this.
const quickActions: {
  initial?: Action;
  addListener(handler: (action: Action) => void): Sub;
} = require('expo-quick-actions');

/** The phone puts the name of the app before the type. */
const shortcutOf = ({ id }: Action): Shortcut => ({ type: `.${id.split('.').at(-1)}` });

let first = quickActions.initial;

export const shortcuts: Shortcuts = {
  async initial() {
    const action = first;
    first = undefined;
    return action ? shortcutOf(action) : null;
  },
  on: (handler) => quickActions.addListener((action) => handler(shortcutOf(action))),
};
