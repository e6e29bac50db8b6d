import { environment } from '@/platform/device';
import { merakStore } from './merakStore';
import type { Environment } from './types';

export type { EditionCode, Environment, Settings } from './types';
export { webAddress } from './webAddress';

export type EnvironmentIndex = Readonly<Record<string, Environment>>;

// What a store installs knows no local environment. The condition stands here in full, or the module stays in the bundle.
const local: EnvironmentIndex =
  __DEV__ || process.env.EXPO_PUBLIC_STAGE === '1' || process.env.EXPO_OS === 'web'
    ? (require('./local') as typeof import('./local')).localEnvironments
    : {};

export const environments: EnvironmentIndex = { ...local, merak_store: merakStore };

/** The name may come from the page's address, or from an earlier build that knew other environments. */
export function chooseEnvironment(index: EnvironmentIndex, name: string | undefined): Environment {
  const record = [String(name), 'prod', ...Object.keys(index)].find((known) => Object.hasOwn(index, known));
  if (record === undefined) throw new Error('This build has no environment');
  return index[record] as Environment;
}

/** The settings of this run. Nothing writes them; another choice counts after a reload. */
export const env = chooseEnvironment(environments, environment.envName);
