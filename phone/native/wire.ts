import type { Settings, Signal } from '../types.ts';

// The engine can only read lines of script and print lines of text, so signals are printed.

declare const print: (text: string) => void;

export const tell = (signal: Signal) => print(`\u0001${JSON.stringify(signal)}`);

const told = new Set<string>();

/**
 * Reports something that a real phone would not accept. Reports it only once, because a fault in a list occurs in each
 * row.
 */
export function report(fault: string) {
  if (told.has(fault)) return;
  told.add(fault);
  tell({ kind: 'fault', text: fault });
}

export const reportError = (place: string, error: unknown) =>
  tell({ kind: 'fault', text: `${place}: ${(error as Error | undefined)?.stack ?? String(error)}` });

export const settings = (globalThis as unknown as { phoneSettings: Settings }).phoneSettings;
export const isAndroid = settings.os === 'android';

/** The result of an asynchronous native function. */
export const done = <Value>(value?: Value) => Promise.resolve(value as Value);
export const nothing = () => {};
