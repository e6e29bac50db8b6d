import { Platform } from 'react-native';

/**
 * Returns a script that sends a message to the page if the page belongs to `site`. Pages listen for messages on
 * `window` on iOS, and on `document` on Android.
 */
export const createMessageScript = (data: string, site: string) => `if (location.origin === ${JSON.stringify(site)})
  ${Platform.OS === 'ios' ? 'window' : 'document'}.dispatchEvent(new MessageEvent('message', ${JSON.stringify({ data })}));
true;`;
