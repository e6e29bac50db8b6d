import { device } from '@/platform/device';
import type { Subscription } from '@/platform/events';
import { navigation, type Options, type Props, type ScreenEvent } from '@/platform/navigation';
import { ignore } from './ignore';

/** How a screen was opened, which decides how its header closes it. Every opened screen gets this as a prop. */
export type NavTransitionType = 'push' | 'showModal' | 'showActionableModal' | 'showModalNoAction' | 'root';

export type ScreenLayout = { name: string; passProps?: Props; options?: Options; id?: string };

export const StackType = { SINGLE_SCREEN_APP: 0, TAB_APP: 1 } as const;
export type StackType = (typeof StackType)[keyof typeof StackType];

const componentsUnderModals = new Map<string, string>();

/** The screen and tab that the shopper sees. Only `src/app` may change these values. */
export const NavigationService = {
  /** The id of the screen that appeared last, or of the screen below a modal that was closed. */
  currentComponentId: '',
  currentScreen: '',
  tabIndex: 0,
  currentRootScreenName: '',
  stackType: StackType.SINGLE_SCREEN_APP as StackType,

  setCurrentComponentId(componentId: string) {
    NavigationService.currentComponentId = componentId;
  },
  /** Web pages and popups count as part of the screen that opened them. */
  setCurrentScreenName(name: string) {
    if (name !== 'WebViewScreen' && name !== 'PopupScreen') NavigationService.currentScreen = name;
  },
  setCurrentTabIndex(index: number) {
    NavigationService.tabIndex = index;
  },
  getCurrentTabIndex: () => NavigationService.tabIndex,
  setCurrentRootScreenName(name: string) {
    NavigationService.currentRootScreenName = name;
  },
  getCurrentRootScreenName: () => NavigationService.currentRootScreenName,
  setStackType(stackType: StackType) {
    NavigationService.stackType = stackType;
  },
  setComponentUnderModal(modal: { modalComponentId: string; componentUnderModal?: string }) {
    if (modal.componentUnderModal) componentsUnderModals.set(modal.modalComponentId, modal.componentUnderModal);
    else componentsUnderModals.delete(modal.modalComponentId);
  },
  getComponentUnderModal: (modalComponentId: string) => componentsUnderModals.get(modalComponentId),
};

const whiteBackgroundOptions: Options = { layout: { componentBackgroundColor: '#FFFFFF' } };

const createLayout = (
  { name, id, passProps }: ScreenLayout,
  navTransitionType: NavTransitionType,
  options: Options,
) => ({
  component: { name, id, passProps: { ...passProps, navTransitionType }, options },
});

export const navPush = (componentId: string, screen: ScreenLayout) =>
  navigation.push(componentId, createLayout(screen, 'push', whiteBackgroundOptions));

// The screen gets its own stack, so that it can open other screens inside the modal.
const showModal = (screen: ScreenLayout, type: NavTransitionType, modalPresentationStyle: 'fullScreen' | 'popover') =>
  navigation.showModal({
    stack: {
      children: [createLayout(screen, type, { modalPresentationStyle, ...whiteBackgroundOptions, ...screen.options })],
    },
  });

/**
 * Opens a full-screen modal. If `options` has a group such as `layout`, the group replaces all default values of that
 * group.
 */
export const navShowModal = (screen: ScreenLayout, type: NavTransitionType = 'showModal') =>
  showModal(screen, type, 'fullScreen');

/**
 * Opens a popover. On an iPad, opens a full-screen modal instead, because a popover would not block the screen below.
 */
export const navShowPopover = (screen: ScreenLayout, type: NavTransitionType = 'showModal') =>
  showModal(screen, type, device.os === 'ios' && device.isTablet ? 'fullScreen' : 'popover');

export const navShowOverlay = (name: string, passProps?: Props) =>
  navigation.showOverlay({
    component: {
      name,
      passProps,
      options: {
        layout: { componentBackgroundColor: 'transparent' },
        overlay: { interceptTouchOutside: false },
        statusBar: {
          drawBehind: true,
          animate: true,
          backgroundColor: 'transparent',
          translucent: true,
          style: 'dark',
        },
      },
    },
  });

export const navDismissOverlay = (componentId: string) => navigation.dismissOverlay(componentId);

/** Closes a pushed screen or a modal. The first parameter takes the props of the screen to close. */
export const navDismissOrPop = (
  { componentId, navTransitionType }: { componentId: string; navTransitionType?: NavTransitionType },
  options?: Options,
) =>
  navTransitionType === 'push' ? navigation.pop(componentId, options) : navigation.dismissModal(componentId, options);

export const navDismissAll = (options?: Options) => navigation.dismissAllModals(options);

export const navDismissAllNoAnimation = () => navDismissAll({ animations: { dismissModal: { enabled: false } } });

export function navDismissAndPopAll(componentId?: string) {
  if (componentId) navigation.popToRoot(componentId).catch(ignore);
  return navDismissAll();
}

export async function navDismissAndPush(name: string, passProps?: Props) {
  await navDismissAll();
  await navPush(NavigationService.currentRootScreenName || 'HomeScreen', { name, passProps }).catch(ignore);
}

/** Replaces all open screens with this one. @public */
export const navSetRoot = (name: string, passProps?: Props) =>
  navigation.setRoot({ stack: { children: [{ component: { name, passProps } }] } }).catch(ignore);

/**
 * Call this before an `await`, and the returned function after it: it returns true if the shopper is still on the same
 * screen. `currentComponentId` is not reliable enough, because it does not change until a new screen has slid in.
 */
export function rememberScreen(): () => boolean {
  const { front } = navigation.tree();
  return () => navigation.tree().front === front;
}

/** Resolves when a modal that was opened with the screen `name` has been closed, by the shopper or by the app. */
export const waitForModalToClose = (name: string) =>
  new Promise<void>((resolve) => {
    const sub = navigation.on('modalDismissed', ({ componentName }) => {
      if (componentName !== name) return;
      sub.remove();
      resolve();
    });
  });

/** Waits until a dismissed modal has disappeared, so that the next screen can open. */
export const delayNavigation = () => new Promise<void>((resolve) => setTimeout(resolve, 500));

const createScreenListener =
  (event: 'didAppear' | 'didDisappear') =>
  (callback: (event: ScreenEvent) => void, componentId?: string): Subscription =>
    navigation.on(event, (screen) => {
      if (!componentId || screen.componentId === componentId) callback(screen);
    });

export const didAppearListener = createScreenListener('didAppear');
/** Unlike an unmount, this also happens when another screen covers this one. @public */
export const didDisappearListener = createScreenListener('didDisappear');
