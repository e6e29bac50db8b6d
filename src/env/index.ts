import { environment } from '@/platform/device';
import { getEditionTraits, getRegionData } from './edition';
import { merakStoreEnvironment } from './merakStore';
import type { EditionCode, Environment } from './types';

export { getRegionData, Regions } from './edition';
export type { EditionCode, Environment, Settings } from './types';
export { webAddress } from './webAddress';

export type EnvironmentIndex = Readonly<Record<string, Environment>>;

// Store builds must not contain the local environments. The bundler can only remove them if the whole condition is
// written here.
const localEnvironments: EnvironmentIndex =
  __DEV__ || process.env.EXPO_PUBLIC_STAGE === '1' || process.env.EXPO_OS === 'web'
    ? (require('./local') as typeof import('./local')).localEnvironments
    : {};

export const environments: EnvironmentIndex = { ...localEnvironments, merak_store: merakStoreEnvironment };

/**
 * Returns the environment with this name, or a default one. The name may be unknown, because it may come from the
 * page's address or from an earlier build.
 */
export function chooseEnvironment(index: EnvironmentIndex, name: string | undefined): Environment {
  const record = [String(name), 'prod', ...Object.keys(index)].find((candidate) => Object.hasOwn(index, candidate));
  if (record === undefined) throw new Error('This build has no environment');
  return index[record] as Environment;
}

/** The current settings. Only `setEnvironment` changes them and the values that depend on them. */
export let env: Environment;
export let appRegion: EditionCode;
export let isVka: boolean;
export let isVke: boolean;
export let isMerak: boolean;

/**
 * The app calls this only once, while this module loads, so another environment needs a reload. Tests call it to switch
 * between the editions.
 */
export function setEnvironment(environment: Environment) {
  env = environment;
  appRegion = env.app.regionCode;
  isVka = appRegion === 'vka';
  isVke = appRegion === 'vke';
  isMerak = appRegion === 'merak';
}

setEnvironment(chooseEnvironment(environments, environment.envName));

export const getRegionSpecificData = <T>(vka: T, vke: T, merak: T) => getRegionData({ vka, vke, merak }, appRegion);

/** Returns the current edition's settings, so that callers do not have to check which edition it is. */
export const edition = () => getEditionTraits(appRegion);
