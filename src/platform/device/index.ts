import * as SecureStore from 'expo-secure-store';
import { builtInEnvironment, type EnvironmentSwitcher } from './core';

export { isThisMachine } from './core';

const chosen = 'environment';

// Of the phone's stores only this one can be read while the script loads.
export const environment: EnvironmentSwitcher = {
  envName: SecureStore.getItem(chosen) ?? builtInEnvironment,
  setEnv: (name) => SecureStore.setItemAsync(chosen, name),
};

/** The host that the running page came from; an installed app came from none. */
export const pageHost: string | undefined = undefined;
