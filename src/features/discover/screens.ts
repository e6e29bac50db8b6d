import { shopScreens } from './shop/screens';
import { webScreens } from './web/screens';

/** The screens of this folder by name. Each module is only loaded when its screen is opened. */
export const screens = {
  DiscoverScreen: () => (require('./DiscoverScreen') as typeof import('./DiscoverScreen')).DiscoverScreen,
  HomeScreen: () => (require('./HomeScreen') as typeof import('./HomeScreen')).HomeScreen,
  InboxItemScreen: () =>
    (require('./inbox/InboxItemScreen') as typeof import('./inbox/InboxItemScreen')).InboxItemScreen,
  InboxScreen: () => (require('./inbox/InboxScreen') as typeof import('./inbox/InboxScreen')).InboxScreen,
  LandingPageScreen: () =>
    (require('./stories/LandingPageScreen') as typeof import('./stories/LandingPageScreen')).LandingPageScreen,
  PageEditorialScreen: () =>
    (require('./stories/PageEditorialScreen') as typeof import('./stories/PageEditorialScreen')).PageEditorialScreen,
  ScrollingEditorialScreen: () =>
    (require('./stories/ScrollingEditorialScreen') as typeof import('./stories/ScrollingEditorialScreen'))
      .ScrollingEditorialScreen,
  UpcomingDropsScreen: () =>
    (require('./drops/UpcomingDropsScreen') as typeof import('./drops/UpcomingDropsScreen')).UpcomingDropsScreen,
  ...shopScreens,
  ...webScreens,
};
