import { getGlobalProperties } from '@/core/analytics';
import { trackStoryboardScreen } from '@/core/analytics/replay';
import { sendScreenView } from '@/core/analytics/send';
import { didAppearListener, NavigationService } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import type { Subscription } from '@/platform/events';
import { navigation, type ScreenEvent } from '@/platform/navigation';
import { saveCurrentTab, trackSectionsNavigation } from './tabs';

/** The screens whose views the app sends to the analytics service, each with its name in the reports. */
const analyticsScreenNames: Readonly<Record<string, string>> = {
  HomeScreen: 'homepage',
  LoginScreen: 'login',
  DiscoverScreen: 'discover',
  ProfileScreen: 'account',
  SettingsScreen: 'account/Account Page',
  PersonalInfoScreen: 'account/Update Profile Page',
  ChangePasswordScreen: 'account/Update Forgotten Password Page',
  ShippingDetailsScreen: 'account/Add Edit Address Page',
  PaymentMethodsScreen: 'account/Payment Details Page',
  EmailSettingsScreen: 'account/Email Settings Screen',
  OrderHistoryScreen: 'account/Order History Page',
  NotificationOnboardingScreen: 'app messaging/allow notifications',
  LocationOnboardingScreen: 'app messaging/allow location services',
  UpcomingDropsScreen: 'Drops',
};

export function trackScreen(name: string, loyaltyCustomer = false) {
  const reported = analyticsScreenNames[name];
  if (!reported) return;
  const screenProperties = name === 'ProfileScreen' ? { gl_profile_screen: loyaltyCustomer } : {};
  sendScreenView(reported, { ...screenProperties, ...getGlobalProperties() });
}

function handleDidAppear({ componentId, componentName, passProps }: ScreenEvent) {
  if (componentName.includes('Overlay')) return;
  const { navTransitionType } = passProps as { navTransitionType?: string };
  const coversOthers = navTransitionType === 'showModal' || componentName === 'PopupScreen';
  // A modal that reappears still covers the same screen as before, so only a new modal is recorded.
  if (coversOthers && !NavigationService.getComponentUnderModal(componentId)) {
    const componentUnderModal = NavigationService.currentComponentId;
    NavigationService.setComponentUnderModal({ modalComponentId: componentId, componentUnderModal });
  }
  NavigationService.setCurrentComponentId(componentId);
  NavigationService.setCurrentScreenName(componentName);
  trackStoryboardScreen(componentName);
  trackScreen(componentName, runtime.getState().user.data.loyaltyCustomer);
}

const registerListeners = (): Subscription[] => [
  didAppearListener(handleDidAppear),
  navigation.on('tabSelected', ({ byUser, ...event }) => {
    saveCurrentTab(event.selectedTabIndex);
    if (byUser) trackSectionsNavigation(event);
  }),
  navigation.on('modalDismissed', ({ componentId: modalComponentId }) => {
    const uncovered = NavigationService.getComponentUnderModal(modalComponentId);
    if (!uncovered) return;
    NavigationService.setCurrentComponentId(uncovered);
    NavigationService.setComponentUnderModal({ modalComponentId });
  }),
];

let subscriptions: Subscription[] | undefined;

/**
 * Keeps `NavigationService` up to date. With `renew`, the listeners are registered again after a change of the root
 * screen, so that they run after the listeners of the new screens.
 */
export const NavigationEvents = {
  getInstance(renew = false) {
    if (subscriptions && !renew) return;
    for (const subscription of subscriptions ?? []) subscription.remove();
    subscriptions = registerListeners();
  },
};
