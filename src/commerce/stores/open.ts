import { device } from '@/platform/device';
import { links } from '@/platform/links';
import type { FoundStore } from '@/records/store';
import { formatStoreAddress } from './labels';

/** Opens another app of the phone; where there is none, nothing happens. */
const open = (ios: string, android: string, value: string) => {
  links.open((device.os === 'ios' ? ios : android) + encodeURIComponent(value)).catch(() => {});
};

export const navigateToLocation = (store?: Partial<FoundStore>) => {
  if (store) open('maps:?daddr=', 'google.navigation:q=', formatStoreAddress(store));
};

export const makePhoneCallToStore = (phone: string) => open('telprompt:', 'tel:', phone);
