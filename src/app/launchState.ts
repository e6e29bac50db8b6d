/** One start of the app, from the splash screen to the tabs. */
export type Launch = {
  /** `asking`: the intro screen waits for the shopper. */
  phase: 'new' | 'waiting' | 'asking' | 'done';
  /** Continues the start after the intro screen. */
  goOn?: () => void;
  /** True once a link or the start has led the member somewhere. The app then no longer changes the tab by itself. */
  hasNavigated?: boolean;
};

let launch: Launch = { phase: 'new' };

export const currentLaunch = () => launch;

/** Only one launch is current. What an older one is still doing has no effect any more. */
export const resetLaunch = () => {
  launch = { phase: 'new' };
};
