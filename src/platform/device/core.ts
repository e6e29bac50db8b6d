/** The environment that the build brings along, until somebody chooses another one. */
export const builtInEnvironment = __DEV__ || process.env.EXPO_PUBLIC_STAGE === '1' ? 'vka_local' : 'merak_store';

export type EnvironmentSwitcher = {
  /** Read once while the script loads; a choice counts after the next reload. */
  envName?: string;
  setEnv(name: string): Promise<void>;
};

/** Whether a host, with or without its port, is this machine: only there may an address go without encryption. */
export function isThisMachine(host: string): boolean {
  const name = host.toLowerCase().replace(/:\d+$/, '');
  return name === 'localhost' || name.endsWith('.localhost') || name === '127.0.0.1' || name === '[::1]';
}
