import { device } from '@/platform/device';
import type { Sub } from '@/platform/events';
import { navigation, type Options, type Props, type ScreenEvent } from '@/platform/navigation';
import { ignore } from './ignore';

/** How a screen was opened, which decides how its header closes it. Every opened screen gets this as a prop. */
export type NavTransitionType = 'push' | 'showModal' | 'showActionableModal' | 'showModalNoAction' | 'root';

export type ScreenLayout = { name: string; passProps?: Props; options?: Options; id?: string };

export const StackType = { SINGLE_SCREEN_APP: 0, TAB_APP: 1 } as const;
export type StackType = (typeof StackType)[keyof typeof StackType];

const componentsUnderModals = new Map<string, string>();

/** Where the shopper is in the app. Only the listeners of navigation events may change it. */
export const NavigationService = {
  /** The screen that appeared last, or the one below a modal that was closed. */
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

const white: Options = { layout: { componentBackgroundColor: '#FFFFFF' } };

const component = ({ name, id, passProps }: ScreenLayout, navTransitionType: NavTransitionType, options: Options) => ({
  component: { name, id, passProps: { ...passProps, navTransitionType }, options },
});

export const navPush = (componentId: string, screen: ScreenLayout) =>
  navigation.push(componentId, component(screen, 'push', white));

// The screen gets its own stack, so that it can open other screens inside the modal.
const showModal = (screen: ScreenLayout, type: NavTransitionType, modalPresentationStyle: 'fullScreen' | 'popover') =>
  navigation.showModal({
    stack: { children: [component(screen, type, { modalPresentationStyle, ...white, ...screen.options })] },
  });

/** A group in `options`, such as `layout`, replaces the default group completely. */
export const navShowModal = (screen: ScreenLayout, type: NavTransitionType = 'showModal') =>
  showModal(screen, type, 'fullScreen');

/** On an iPad, a popover would not block the screen below, so this uses the full screen. */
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

/** Closes a screen the way it was opened. Screens pass their own props. */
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

/** @public */
export const navSetRoot = (name: string, passProps?: Props) =>
  navigation.setRoot({ stack: { children: [{ component: { name, passProps } }] } }).catch(ignore);

/**
 * For work that opens something after a wait. Returns a function that says whether the shopper is still on the same
 * screen. `currentComponentId` is not reliable enough, because the shopper may press a button while the screen is still
 * sliding in.
 */
export function rememberScreen(): () => boolean {
  const { front } = navigation.tree();
  return () => navigation.tree().front === front;
}

/** Resolves when the next modal with this first screen is closed, no matter how. */
export const waitForModalToClose = (name: string) =>
  new Promise<void>((resolve) => {
    const sub = navigation.on('modalDismissed', ({ componentName }) => {
      if (componentName !== name) return;
      sub.remove();
      resolve();
    });
  });

/** The time a dismissed modal needs before the next screen may open. */
export const delayNavigation = () => new Promise<void>((resolve) => setTimeout(resolve, 500));

const listener =
  (event: 'didAppear' | 'didDisappear') =>
  (callback: (event: ScreenEvent) => void, componentId?: string): Sub =>
    navigation.on(event, (screen) => {
      if (!componentId || screen.componentId === componentId) callback(screen);
    });

export const didAppearListener = listener('didAppear');
/** @public */
export const didDisappearListener = listener('didDisappear');
