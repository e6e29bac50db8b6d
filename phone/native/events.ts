import { reportError } from './signals.ts';

/** Modules of the app's script whose functions the phone may call. */
export const scriptModules: Record<string, () => Record<string, (...values: unknown[]) => void>> = {};

/** Sends an event of the phone to the app's script. */
export function emit(event: string, payload?: unknown) {
  try {
    scriptModules.RCTDeviceEventEmitter?.().emit?.(event, payload);
  } catch (error) {
    reportError(event, error);
  }
}
