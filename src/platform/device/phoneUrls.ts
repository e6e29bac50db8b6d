import { isThisMachine } from './core';

/**
 * Where the local back end runs: on this phone, as a cable or an emulator makes it look, unless the build names the
 * address of a computer.
 */
export const computer = process.env.EXPO_PUBLIC_BACKEND_HOST || 'localhost';

/**
 * The address of a picture, a film or a page as the phone finds it. Browsers take what goes without encryption, and
 * editors and back ends still write so; phones load that from this machine alone.
 */
export const toPhoneUrl = (url: string): string =>
  url.replace(/^(?:http:)?\/\/([^/?#]+)/i, (plain, host: string) => {
    if (/^localhost(:|$)/.test(host)) return plain.replace('localhost', computer);
    return isThisMachine(host) || host.replace(/:\d+$/, '') === computer ? plain : `https://${host}`;
  });
