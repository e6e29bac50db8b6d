import { isThisMachine } from '@/platform/device';

/** Hosts in the settings have no scheme. It is https everywhere but on this machine, where the local back end speaks plain http. */
export const webAddress = (host: string): string => `${isThisMachine(host) ? 'http' : 'https'}://${host}`;
