import { AxiosError } from 'axios';
import { isThisMachine } from '@/platform/device';
import { http as base, type Http } from './core';

export * from './core';

/** The HTTP client for the browser. It reaches only this machine, because development must not affect a real shop. */
export const http: Http = {
  ...base,
  create(settings) {
    const instance = base.create({
      // For unit tests: browsers can resolve "shop.localhost", but on some systems Node cannot.
      lookup: (_host, _options, callback) => callback(null, '127.0.0.1', 4),
      proxy: false,
      ...settings,
    });
    // The interceptor that is registered first runs last, so it sees the final address.
    instance.interceptors.request.use((request) => {
      const { host } = new URL(instance.getUri(request), globalThis.location?.href ?? 'http://localhost');
      if (!isThisMachine(host)) {
        console.warn(`${host} is not on this machine: nothing was sent.`);
        throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, request);
      }
      // Browsers set these headers themselves, and log an error when a script tries to do so.
      request.headers.delete('User-Agent');
      request.headers.delete('Accept-Encoding');
      return request;
    });
    return instance;
  },
};
