import { isThisMachine } from './core';

/**
 * The host of the local back end. An emulator or a cable makes it available as "localhost". Otherwise the build names
 * the address of the computer.
 */
export const backendHost = process.env.EXPO_PUBLIC_BACKEND_HOST || 'localhost';

/**
 * Returns the address under which a phone can load a picture, a film or a page. Editors and back ends still write http
 * addresses. Browsers accept them, but phones load them only from this machine, so all others change to https.
 */
export const toPhoneUrl = (url: string): string =>
  url.replace(/^(?:http:)?\/\/([^/?#]+)/i, (plain, host: string) => {
    if (/^localhost(:|$)/.test(host)) return plain.replace('localhost', backendHost);
    return isThisMachine(host) || host.replace(/:\d+$/, '') === backendHost ? plain : `https://${host}`;
  });
