import { confirmationScreens } from './confirmation/screens';

/** A loader for each screen, by the name that opens it: `() => (require('./X') as typeof import('./X')).X`. */
export const screens = { ...confirmationScreens };
