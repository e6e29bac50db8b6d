import { environment } from '@/platform/device';
import { getRegionData, traitsOf } from './edition';
import { merakStore } from './merakStore';
import type { EditionCode, Environment } from './types';

export { getRegionData, Regions } from './edition';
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

/** The settings of this run. Only `setEnvironment` writes them and what follows from them. */
export let env: Environment;
export let appRegion: EditionCode;
export let isVka: boolean;
export let isVke: boolean;
export let isMerak: boolean;

/** The app calls it once, while this module loads: another choice counts after a reload. Tests go through all editions. */
export function setEnvironment(environment: Environment) {
  env = environment;
  appRegion = env.app.regionCode;
  isVka = appRegion === 'vka';
  isVke = appRegion === 'vke';
  isMerak = appRegion === 'merak';
}

setEnvironment(chooseEnvironment(environments, environment.envName));

export const getRegionSpecificData = <T>(vka: T, vke: T, merak: T) => getRegionData({ vka, vke, merak }, appRegion);

/** What sets the editions apart, so that nobody has to ask which one this is. */
export const edition = () => traitsOf(appRegion);
