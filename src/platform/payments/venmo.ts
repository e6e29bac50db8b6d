import { uuid4 } from '@/platform/crypto';
import type { Subscription } from '@/platform/events';
import { stage } from '@/platform/stage';

/**
 * Meanings of `type`: 1 ready, 2 merchant disabled, 3 app not installed, 4 approved, 5 cancelled by the shopper, 6
 * failed.
 */
export type VenmoEvent = {
  type: number;
  data?: { nonce?: string; description?: string; isDefault?: boolean; message?: string };
};
/** Data for the fraud check, which the app passes on unchanged. */
export type DeviceData = Record<string, unknown>;

const eventName = 'venmo_react_event';
const sendEvent = (event: VenmoEvent) => stage.emit('venmo', eventName, event);
const createFailureEvent = (error: unknown): VenmoEvent => ({ type: 6, data: { message: (error as Error).message } });
const createApprovalEvent = (): VenmoEvent => ({
  type: 4,
  data: { nonce: `staged-${uuid4()}`, description: '@vell-shopper', isDefault: false },
});

let lastSession = 0;

export const venmo = {
  init(token: string): void {
    lastSession += 1;
    const session = lastSession;
    stage
      .answer<VenmoEvent>('venmo', 'init', [{ token }], { type: 1 })
      .catch(createFailureEvent)
      .then((event) => {
        if (session === lastSession) sendEvent(event);
      });
  },
  dispose(): void {
    lastSession += 1;
    stage.record('venmo', 'dispose', []);
  },
  /** Opens the Venmo app. The shopper's decision arrives as an event. */
  launchVenmo(): void {
    stage
      .ask<VenmoEvent>({
        kind: 'venmo',
        op: 'launchVenmo',
        args: [],
        title: 'Venmo',
        choices: [
          { label: 'Approve', answer: createApprovalEvent() },
          { label: 'Give up', answer: { type: 5 } },
          { label: 'Fail', answer: { type: 6 } },
        ],
        fallback: { type: 5 },
      })
      .catch(createFailureEvent)
      .then(sendEvent);
  },
  getDeviceData(callback: (data?: DeviceData) => void): void {
    stage
      .answer<DeviceData | undefined>('venmo', 'getDeviceData', [], stage.isOn ? { id: 'staged-device' } : undefined)
      .catch(() => undefined)
      .then(callback);
  },
  on: (event: typeof eventName, handler: (event: VenmoEvent) => void): Subscription =>
    stage.listen('venmo', event, handler),
};

const sampleEvents: [label: string, event: () => VenmoEvent][] = [
  ['Venmo is ready', () => ({ type: 1 })],
  ['The merchant is disabled', () => ({ type: 2 })],
  ['The app is not installed', () => ({ type: 3 })],
  ['The shopper approves', createApprovalEvent],
  ['The shopper gives up', () => ({ type: 5 })],
  ['The approval fails', () => ({ type: 6, data: { message: 'Your Venmo account cannot pay.' } })],
];
for (const [label, event] of sampleEvents) stage.addButton('venmo', label, () => sendEvent(event()));
