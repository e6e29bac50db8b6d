import { getGlobalProperties } from '@/core/analytics';
import { tell } from '@/core/analytics/send';

const track = (event: string, properties: object) => tell(event, { ...getGlobalProperties(), ...properties });

/** A card has opened its story. */
export const trackDiscoverClick = (title: string, position: number) => track('Discover Clicked', { title, position });

/** A link of a card has led to a product, a list or a page. */
export const trackDiscoverContentClicked = (title: string, position: number, link_id: string) =>
  track('Discover Content Clicked', { title, position, link_id });
