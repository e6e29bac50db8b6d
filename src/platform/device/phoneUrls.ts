import { isThisMachine } from './core';

/**
 * The host of the local back end, as seen from a phone: "localhost" in an emulator or with a cable, otherwise the
 * address of the developer's computer, which the build sets.
 */
export const backendHost = process.env.EXPO_PUBLIC_BACKEND_HOST || 'localhost';

/**
 * Returns the address from which a phone can load an image, a video or a web page. Editors and back ends still send
 * http addresses, but phones allow http only for the local back end. So all other http addresses change to https.
 */
export const toPhoneUrl = (url: string): string =>
  url.replace(/^(?:http:)?\/\/([^/?#]+)/i, (plain, host: string) => {
    if (/^localhost(:|$)/.test(host)) return plain.replace('localhost', backendHost);
    return isThisMachine(host) || host.replace(/:\d+$/, '') === backendHost ? plain : `https://${host}`;
  });
