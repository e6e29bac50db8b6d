export const systems = ['android', 'ios'] as const;
export type System = (typeof systems)[number];

/** What the phone is, and what earlier starts have left on it. */
export type Settings = {
  os: System;
  /** The app's own description, as `app.json` has it. */
  app: object;
  stored: Record<string, string>;
  secure: Record<string, string>;
  /** Where the phone was bought: "US". */
  country: string;
  /** The link that starts the app. */
  link?: string;
};

export type Question = {
  id: number;
  method: string;
  url: string;
  headers: [name: string, text: string][];
  text?: string;
  isBinary: boolean;
};

/** What the phone says while the app runs. */
export type Signal =
  | { kind: 'fault' | 'log' | 'unknown' | 'opened'; text: string }
  /** The engine has ended by itself. */
  | { kind: 'over'; text: string }
  | { kind: 'request'; question: Question }
  | { kind: 'answer'; id: number; value: unknown }
  /** Nothing is left to do for so many milliseconds. */
  | { kind: 'rest'; time: number };
