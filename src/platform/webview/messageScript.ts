import { Platform } from 'react-native';

/** Pages listen for messages on `window` on iOS, and on `document` on Android. */
export const messageScript = (data: string, site: string) => `if (location.origin === ${JSON.stringify(site)})
  ${Platform.OS === 'ios' ? 'window' : 'document'}.dispatchEvent(new MessageEvent('message', ${JSON.stringify({ data })}));
true;`;
