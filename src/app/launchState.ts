/** The way from the icon to the tabs. */
export type Launch = {
  /** `asking`: an introduction waits for the person. */
  phase: 'new' | 'waiting' | 'asking' | 'done';
  /** Takes the person on from that introduction. */
  goOn?: () => void;
  /** The member goes where he wants: a link leads there, or the start has led him on already. */
  hasArrived?: boolean;
};

let launch: Launch = { phase: 'new' };

export const currentLaunch = () => launch;

/** There is one at a time: what an earlier one is still doing has no effect any more. */
export const renewLaunch = () => {
  launch = { phase: 'new' };
};
