import type { Subscription } from '@/platform/events';
import { type DeviceData, type VenmoEvent, venmo } from '@/platform/payments';

/** The events of the payment SDK. */
export enum VenmoEventType {
  VENMO_READY = 1,
  VENMO_MERCHANT_DISABLED = 2,
  VENMO_APP_NOT_INSTALLED = 3,
  PAYMENT_NONCE_CREATED = 4,
  PAYMENT_CANCELLED = 5,
  PAYMENT_ERROR = 6,
}

export const Venmo = {
  init: (clientToken: string) => venmo.init(clientToken),
  dispose: () => venmo.dispose(),
  /** Opens the Venmo app. Its answer arrives as an event. */
  launch: () => venmo.launchVenmo(),
  addVenmoListener: (listener: (event: VenmoEvent) => void) => venmo.on('venmo_react_event', listener),
  removeVenmoListener: (subscription?: Subscription) => subscription?.remove(),
  getDeviceData: () => new Promise<DeviceData | undefined>((resolve) => venmo.getDeviceData(resolve)),
};

const deviceDataTimeout = 5000;

/**
 * Resolves to data about the phone as JSON, for Venmo's fraud check. An order is possible without this data, so the app
 * waits no longer than 5 seconds.
 */
export async function readDeviceData(): Promise<string> {
  const timeout = new Promise<undefined>((resolve) => setTimeout(resolve, deviceDataTimeout));
  return JSON.stringify((await Promise.race([Venmo.getDeviceData(), timeout])) ?? {});
}
