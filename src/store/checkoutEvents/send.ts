import { sanitize, segmentClient, trackWithEvent } from '@/core/analytics';
import type { Properties } from '@/platform/analytics';

const ignore = () => {};

// No event delays the checkout, and none can fail it.

/** The event also carries its own name. */
export const tell = (event: string, properties: Properties): void =>
  void trackWithEvent(event, properties).catch(ignore);

export const tellPlainly = (event: string, properties: Properties = {}): void =>
  void segmentClient.track(event, sanitize(properties)).catch(ignore);

export const tellScreen = (name: string, properties: Properties): void =>
  void segmentClient.screen(name, sanitize(properties)).catch(ignore);
