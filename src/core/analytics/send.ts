import type { Properties } from '@/platform/analytics';
import { sanitize, segmentClient, trackWithEvent } from '.';

// For callers who neither wait nor can do anything about it: a lost event is news for developers only.

export const inBackground = (sending: Promise<unknown>, what = ''): void =>
  void sending.catch((error: unknown) => console.warn(`Analytics ${what && `${what} `}failed to track: `, error));

/** The event also carries its own name. */
export const sendNamedEvent = (event: string, properties: Properties): void =>
  inBackground(trackWithEvent(event, properties));

export const sendEvent = (event: string, properties: Properties = {}): void =>
  inBackground(segmentClient.track(event, sanitize(properties)));

export const sendScreenView = (name: string, properties: Properties): void =>
  inBackground(segmentClient.screen(name, sanitize(properties)));
