import { isThisMachine } from '@/platform/device';

/** Hosts in the settings have no scheme. The local back end uses plain http, and all other hosts use https. */
export const webAddress = (host: string): string => `${isThisMachine(host) ? 'http' : 'https'}://${host}`;
