import { shopScreens } from './shop/screens';
import { webScreens } from './web/screens';

/** A loader for each screen, by the name that opens it. */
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
