import { segmentClient } from '@/core/analytics';
import { sendInBackground } from '@/core/analytics/send';
import type { Properties } from '@/platform/analytics';

/** Sends empty values, too, because the analytics reports count them. */
export const track = (event: string, properties: Properties) =>
  sendInBackground(segmentClient.track(event, properties));
