import { Platform } from 'react-native';

/** Pages listen for messages at another place on each system. */
export const messageScript = (data: string, site: string) => `if (location.origin === ${JSON.stringify(site)})
  ${Platform.OS === 'ios' ? 'window' : 'document'}.dispatchEvent(new MessageEvent('message', ${JSON.stringify({ data })}));
true;`;
