import { env, getRegionSpecificData } from '@/env';
import { device } from '@/platform/device';
import { vellsApiConfig } from '../apiConfig';
import { KLNetwork } from '../network';
import * as headers from './headers';
import * as locale from './locale';
import * as session from './session';
import * as urls from './urls';

export type { Headers } from './headers';

function getUserAgentHeader() {
  const system = device.os === 'ios' ? `iOS${device.osVersion}` : `Android${device.apiLevel}`;
  return { 'User-Agent': env.app.name + system };
}

/** In milliseconds. */
const requestTimeout = 30_000;

const createVellsClient = () => {
  const members = { ...session, ...locale, ...urls, ...headers };
  const network = new KLNetwork({
    baseURL: vellsApiConfig().vellsDomain,
    headers: env.app.mock ? undefined : getUserAgentHeader(),
    timeout: requestTimeout,
  });
  // `Object.assign` keeps the getter of its first argument. Spreading that object would replace the getter with its
  // current value.
  return Object.assign(
    {
      get apiConfig() {
        return vellsApiConfig();
      },
      /** The HTTP client. Its requests need complete URLs, not only paths. */
      network,
    },
    members,
  );
};

export type VellsClient = ReturnType<typeof createVellsClient>;

let client: VellsClient | undefined;

/** The client for all of the brand's back ends: URLs, headers and the session. */
export const VellsClient = {
  getInstance: (): VellsClient => {
    client ??= createVellsClient();
    return client;
  },
};

export const getPublicRequestHeaders = (client: VellsClient) =>
  getRegionSpecificData(client.publicRequestHeaders, client.publicRequestHeaders, client.publicAmaRequestHeaders)();

export const getUserRequestHeaders = (client: VellsClient) =>
  getRegionSpecificData(client.userRequestHeaders, client.userRequestHeaders, client.userAmaRequestHeaders)();
