import { AxiosError } from 'axios';
import { isThisMachine } from '@/platform/device';
import { http as base, type Http } from './core';

export * from './core';

/** The same client, but it reaches this machine only: what is tried out here must not touch a real shop. */
export const http: Http = {
  ...base,
  create(settings) {
    const instance = base.create({
      // Browsers find "shop.localhost" by themselves, Node does not.
      lookup: (_host, _options, found) => found(null, '127.0.0.1', 4),
      proxy: false,
      ...settings,
    });
    // The first one registered is the last one asked, so it sees the address that is really used.
    instance.interceptors.request.use((request) => {
      const { host } = new URL(instance.getUri(request), globalThis.location?.href ?? 'http://localhost');
      if (!isThisMachine(host)) {
        console.warn(`${host} is not on this machine: nothing was sent.`);
        throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, request);
      }
      // Browsers set these themselves and complain about everyone else who tries.
      request.headers.delete('User-Agent');
      request.headers.delete('Accept-Encoding');
      return request;
    });
    return instance;
  },
};
