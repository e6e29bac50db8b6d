import type { Settings, Signal } from '../types.ts';

// The engine can only read lines of script and print lines of text, so signals are sent as printed lines.

declare const print: (text: string) => void;

export const sendSignal = (signal: Signal) => print(`\u0001${JSON.stringify(signal)}`);

const reportedFaults = new Set<string>();

/**
 * Records a fault of the app: something that a real phone would not accept. Each fault is recorded only once, because a
 * fault in a list occurs in each row.
 */
export function reportFault(fault: string) {
  if (reportedFaults.has(fault)) return;
  reportedFaults.add(fault);
  sendSignal({ kind: 'fault', text: fault });
}

export const reportError = (place: string, error: unknown) =>
  sendSignal({ kind: 'fault', text: `${place}: ${(error as Error | undefined)?.stack ?? String(error)}` });

export const settings = (globalThis as unknown as { phoneSettings: Settings }).phoneSettings;
export const isAndroid = settings.os === 'android';

/** The result of an asynchronous native function. */
export const asyncResult = <Value>(value?: Value) => Promise.resolve(value as Value);
export const ignoreCall = () => {};
