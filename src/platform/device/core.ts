import { stage } from '@/platform/stage';

/** The environment that the build brings along, until somebody chooses another one. */
export const builtInEnvironment = stage.isOn ? 'vka_local' : 'merak_store';

export type EnvironmentSwitcher = {
  /** Read once while the script loads; a choice counts after the next reload. */
  envName?: string;
  setEnv(name: string): Promise<void>;
};

/** What the build says of itself, as texts. Store builds have none of it. */
export type BuildConstants = { ShowDevMenu?: string; AppCenterToken?: string };
export const constants: BuildConstants | undefined = stage.isOn ? { ShowDevMenu: 'true' } : undefined;

export type OS = 'ios' | 'android';
export type Size = { width: number; height: number };
export type Locale = { languageCode: string; countryCode: string; languageTag: string };
export type AppStatus = 'active' | 'inactive' | 'background';

/** Whether a host, with or without its port, is this machine: only there may an address go without encryption. */
export function isThisMachine(host: string): boolean {
  const name = host.toLowerCase().replace(/:\d+$/, '');
  return name === 'localhost' || name.endsWith('.localhost') || name === '127.0.0.1' || name === '[::1]';
}

/**
 * Passes on what changes. Some phones report "inactive" on the way back from the background, which would hide the
 * return from those who wait for "background" followed by "active".
 */
export function onlyTurns(status: AppStatus, send: (status: AppStatus) => void): (next: AppStatus) => void {
  let last = status;
  return (next) => {
    if (next === last || (last === 'background' && next === 'inactive')) return;
    last = next;
    send(next);
  };
}
