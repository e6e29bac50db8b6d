import type { Settings, Signal } from '../types.ts';

// The engine has one way in, a line of script, and one way out, a printed line.

declare const print: (text: string) => void;

export const tell = (signal: Signal) => print(`\u0001${JSON.stringify(signal)}`);

const told = new Set<string>();

/** What no phone would put up with. Once, since a fault of a list's row is there for each row. */
export function report(fault: string) {
  if (told.has(fault)) return;
  told.add(fault);
  tell({ kind: 'fault', text: fault });
}

export const reportError = (place: string, error: unknown) =>
  tell({ kind: 'fault', text: `${place}: ${(error as Error | undefined)?.stack ?? String(error)}` });

export const settings = (globalThis as unknown as { phoneSettings: Settings }).phoneSettings;
export const isAndroid = settings.os === 'android';

/** What a native function hands back later. */
export const done = <Value>(value?: Value) => Promise.resolve(value as Value);
export const nothing = () => {};
