import { segmentClient } from '@/core/analytics';
import { inBackground } from '@/core/analytics/send';
import type { Properties } from '@/platform/analytics';

/** Sent as it stands: reports count the empty values, too. */
export const track = (event: string, properties: Properties) => inBackground(segmentClient.track(event, properties));
