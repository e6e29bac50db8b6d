import { builtInEnvironment, type EnvironmentSwitcher } from './core';

export { isThisMachine } from './core';

const chosen = 'environment';
// Tests in Node have neither a page nor its storage.
const page = globalThis.location as Location | undefined;
const asked = new URLSearchParams(page?.search).get('env');
if (asked) globalThis.localStorage?.setItem(chosen, asked);

export const environment: EnvironmentSwitcher = {
  envName: asked ?? globalThis.localStorage?.getItem(chosen) ?? builtInEnvironment,
  setEnv: async (name) => {
    globalThis.localStorage?.setItem(chosen, name);
    // The address would win over the choice at the reload that follows.
    const address = new URL(globalThis.location.href);
    address.searchParams.delete('env');
    globalThis.history.replaceState(null, '', address);
  },
};

/** The host that the running page came from; an installed app came from none. */
export const pageHost: string | undefined = page?.host;
