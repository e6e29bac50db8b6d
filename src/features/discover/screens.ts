import { shopScreens } from './shop/screens';
import { webScreens } from './web/screens';

/** A loader for each screen, by the name that opens it. */
export const screens = {
  HomeScreen: () => (require('./HomeScreen') as typeof import('./HomeScreen')).HomeScreen,
  ...shopScreens,
  ...webScreens,
};
