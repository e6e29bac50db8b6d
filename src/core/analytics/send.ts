import type { Properties } from '@/platform/analytics';
import { sanitize, segmentClient, trackWithEvent } from '.';

// The functions in this file send events without making the caller wait. A failure only causes a warning in the
// console.

export const sendInBackground = (sending: Promise<unknown>, description = ''): void =>
  void sending.catch((error: unknown) =>
    console.warn(`Analytics ${description && `${description} `}failed to track: `, error),
  );

/** Sends an event whose properties include the event's name. */
export const sendNamedEvent = (event: string, properties: Properties): void =>
  sendInBackground(trackWithEvent(event, properties));

export const sendEvent = (event: string, properties: Properties = {}): void =>
  sendInBackground(segmentClient.track(event, sanitize(properties)));

export const sendScreenView = (name: string, properties: Properties): void =>
  sendInBackground(segmentClient.screen(name, sanitize(properties)));
