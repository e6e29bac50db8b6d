import * as account from '@/features/account/screens';
import * as addresses from '@/features/addresses/screens';
import * as bag from '@/features/bag/screens';
import * as checkout from '@/features/checkout/screens';
import * as devTools from '@/features/dev-tools/screens';
import * as discover from '@/features/discover/screens';
import * as favourites from '@/features/favourites/screens';
import * as giftCards from '@/features/gift-cards/screens';
import * as loyalty from '@/features/loyalty/screens';
import * as onboarding from '@/features/onboarding/screens';
import * as orders from '@/features/orders/screens';
import * as productList from '@/features/product-list/screens';
import * as productPage from '@/features/product-page/screens';
import * as reviews from '@/features/reviews/screens';
import * as stores from '@/features/stores/screens';
import type { LoadedScreen } from '@/platform/navigation';
import { registerPopups } from '@/ui/popups';
import { sharedPopups } from '@/ui/popups/loaders';
import type { Screens } from './frame/types';

type Feature = { screens: Screens; popups?: Parameters<typeof registerPopups>[0] };

const features: Feature[] = [
  account,
  addresses,
  bag,
  checkout,
  devTools,
  discover,
  favourites,
  giftCards,
  loyalty,
  onboarding,
  orders,
  productList,
  productPage,
  reviews,
  stores,
];

registerPopups(sharedPopups);
for (const { popups } of features) if (popups) registerPopups(popups);

/** All screens that can be opened, by name. */
export const screens: Screens = {
  EnvNotReadyScreen: () => (require('./EnvNotReadyScreen') as typeof import('./EnvNotReadyScreen')).EnvNotReadyScreen,
  FullScreenVideoPlayerScreen: () =>
    (require('@/ui/video/FullScreenVideoPlayerScreen') as typeof import('@/ui/video/FullScreenVideoPlayerScreen'))
      .FullScreenVideoPlayerScreen,
  PopupScreen: () => {
    const { PopupScreen, popupScreenOptions } =
      require('@/ui/popups/PopupScreen') as typeof import('@/ui/popups/PopupScreen');
    return Object.assign(PopupScreen, { options: popupScreenOptions });
  },
  PostLaunchSplashScreen: () =>
    (require('./PostLaunchSplashScreen') as typeof import('./PostLaunchSplashScreen')).PostLaunchSplashScreen,
  UpgradeScreen: () => (require('./UpgradeScreen') as typeof import('./UpgradeScreen')).UpgradeScreen,
  ...Object.assign({}, ...features.map(({ screens }) => screens)),
};

/** Views that are shown above all screens. They do not need what `wrapScreen` adds to a screen. */
export const overlays: Readonly<Record<string, () => LoadedScreen>> = {
  ToastNotificationOverlay: () => ({
    component: (require('@/ui/toast/ToastNotificationOverlay') as typeof import('@/ui/toast/ToastNotificationOverlay'))
      .ToastNotificationOverlay,
  }),
};
