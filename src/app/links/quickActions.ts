import { getRegionSpecificData } from '@/env';
import { type Shortcut, shortcuts } from '@/platform/links';
import { goToLink, Links, openDeeplink } from '@/ui/links';
import { getCurrentLaunch } from '../launchState';

export const QuickActionType = {
  CONTACT: '.contact',
  FIND_A_STORE: '.findastore',
  ORDERS: '.orders',
  SETTINGS: '.settings',
} as const;

const createLinkOpener = (link: string) => () => void openDeeplink(link);

const openContactPage = () => {
  const page = goToLink(Links.CONTACT_US);
  return getRegionSpecificData(page, page, createLinkOpener('vell://app/contactUs'))();
};

const openStoreFinder = () =>
  getRegionSpecificData(
    createLinkOpener('vell://app/findAStore'),
    createLinkOpener('vell://app/nearbyLocations'),
    goToLink(Links.FIND_STORES),
  )();

const shortcutActions: Readonly<Record<string, () => void>> = {
  [QuickActionType.CONTACT]: openContactPage,
  [QuickActionType.FIND_A_STORE]: openStoreFinder,
  [QuickActionType.ORDERS]: createLinkOpener('vell://app/orderHistory'),
  [QuickActionType.SETTINGS]: createLinkOpener('vell://app/appsettings'),
};

/**
 * The shortcut that has started the app, or that was used while the app was starting. Kept until the app can open it.
 */
let initialQuickAction: Promise<Shortcut | null> | undefined;
let isListening = false;

/** The shortcuts that the phone shows on the icon of the app. */
export const QuickActionHelper = {
  /** Keeps the shortcut that has started the app, until there is a screen to open it from. */
  setInitialQuickAction() {
    initialQuickAction = shortcuts.initial().catch(() => null);
  },

  /** Opens the waiting shortcut, if there is one. Called after each step of the app start. */
  registerQuickAction() {
    initialQuickAction?.then(QuickActionHelper.openQuickAction);
    initialQuickAction = undefined;
    if (!isListening) shortcuts.on(QuickActionHelper.openQuickAction);
    isListening = true;
  },

  openQuickAction(shortcut: Shortcut | null) {
    // The shortcut must wait, because a screen opened now would disappear together with the loading screen.
    if (shortcut && ['new', 'waiting'].includes(getCurrentLaunch().phase))
      initialQuickAction = Promise.resolve(shortcut);
    else if (shortcut && Object.hasOwn(shortcutActions, shortcut.type)) shortcutActions[shortcut.type]?.();
  },
};
