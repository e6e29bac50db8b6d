import { stage } from '@/platform/stage';

/** The environment that the build uses until a developer chooses another one. */
export const builtInEnvironment = stage.isOn ? 'vka_local' : 'merak_store';

export type EnvironmentSwitcher = {
  /** The app reads this only once, while its script loads, so another choice takes effect after the next reload. */
  envName?: string;
  setEnv(name: string): Promise<void>;
};

/** Settings that a development build contains, as strings. Store builds have none. */
export type BuildConstants = { ShowDevMenu?: string; AppCenterToken?: string };
export const constants: BuildConstants | undefined = stage.isOn ? { ShowDevMenu: 'true' } : undefined;

export type OS = 'ios' | 'android';
export type Size = { width: number; height: number };
export type Locale = { languageCode: string; countryCode: string; languageTag: string };
export type AppStatus = 'active' | 'inactive' | 'background';

/**
 * Returns true if the host is this machine, with or without a port. The app uses http for such hosts, and not https.
 */
export function isThisMachine(host: string): boolean {
  const name = host.toLowerCase().replace(/:\d+$/, '');
  return name === 'localhost' || name.endsWith('.localhost') || name === '127.0.0.1' || name === '[::1]';
}

/**
 * Returns a function that takes each status from the phone and calls `send` if the status has changed. Some phones
 * report "inactive" between "background" and "active". The function skips this "inactive", because listeners expect
 * "active" directly after "background".
 */
export function forwardStatusChanges(status: AppStatus, send: (status: AppStatus) => void): (next: AppStatus) => void {
  let last = status;
  return (next) => {
    if (next === last || (last === 'background' && next === 'inactive')) return;
    last = next;
    send(next);
  };
}
