import { reportError } from './wire.ts';

/** Modules of the script that the phone may call. */
export const callable: Record<string, () => Record<string, (...values: unknown[]) => void>> = {};

/** Something happens to the phone. */
export function emit(event: string, payload?: unknown) {
  try {
    callable.RCTDeviceEventEmitter?.().emit?.(event, payload);
  } catch (error) {
    reportError(event, error);
  }
}
