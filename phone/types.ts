export const operatingSystems = ['android', 'ios'] as const;
export type System = (typeof operatingSystems)[number];

/** The phone's properties, and the data that earlier app runs have left on the phone. */
export type Settings = {
  os: System;
  /** The app's settings from `app.json`. */
  app: object;
  stored: Record<string, string>;
  secure: Record<string, string>;
  /** The phone's region, such as "US". */
  country: string;
  /** The link that starts the app. */
  link?: string;
};

export type AppRequest = {
  id: number;
  method: string;
  url: string;
  headers: [name: string, text: string][];
  text?: string;
  isBinary: boolean;
};

/** A message from the simulated phone to the process that controls it. */
export type Signal =
  | { kind: 'fault' | 'log' | 'unknown' | 'opened'; text: string }
  /** The engine has ended by itself, for example after a crash. */
  | { kind: 'over'; text: string }
  | { kind: 'request'; question: AppRequest }
  | { kind: 'answer'; id: number; value: unknown }
  /** The app has nothing to do for this many milliseconds. */
  | { kind: 'rest'; time: number };
