import { device } from '@/platform/device';
import { actionSheet, alert } from '@/platform/dialogs';
import { links } from '@/platform/links';
import type { FoundStore } from '@/records/store';
import { formatStoreAddress } from './labels';

/** Opens another app on the phone. Does nothing if that app is missing. */
const openApp = (linkPrefix: string, value: string) =>
  void links.open(linkPrefix + encodeURIComponent(value)).catch(() => {});

const isIphone = () => device.os === 'ios';

export const navigateToLocation = (store?: Partial<FoundStore>) => {
  if (store) openApp(isIphone() ? 'maps:?daddr=' : 'google.navigation:q=', formatStoreAddress(store));
};

export const makePhoneCallToStore = (phone: string) => openApp(isIphone() ? 'telprompt:' : 'tel:', phone);

/**
 * Opens a navigation app with the route to an address. On iPhones, the shopper chooses the app. The name of the branch
 * helps the shopper to find the entrance.
 */
export async function chooseMapsMenu(destination: string, branchName = '') {
  const namedDestination = `${destination}(${branchName})`;
  if (!isIphone()) return openApp('google.navigation:q=', namedDestination);
  const options = ['Cancel', 'Google Maps', 'Apple Maps'];
  const choice = await actionSheet({ title: 'Select Navigation App', options, cancelButtonIndex: 0 });
  if (choice === 1) openApp('https://www.google.com/maps/@0,0?daddr=', namedDestination);
  if (choice === 2) openApp('maps:?daddr=', destination);
}

export const phoneAlert = (phone: string) =>
  alert('', phone, [{ text: 'Cancel' }, { text: 'Call', onPress: () => makePhoneCallToStore(phone) }]);
