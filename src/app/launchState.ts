/** One start of the app, from the splash screen to the tabs. */
export type Launch = {
  /** `waiting`: the app is loading data. `asking`: the intro screen waits for the shopper. */
  phase: 'new' | 'waiting' | 'asking' | 'done';
  /** Call this to continue the app start after the intro screen. */
  continueLaunch?: () => void;
  /** True once a link or the app itself has opened a page or tab. The app then no longer changes the tab by itself. */
  hasNavigated?: boolean;
};

let launch: Launch = { phase: 'new' };

export const getCurrentLaunch = () => launch;

/** Begins a new launch. Older launches that are still running notice this, and stop. */
export const resetLaunch = () => {
  launch = { phase: 'new' };
};
