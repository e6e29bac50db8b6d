import { getGlobalProperties } from '@/core/analytics';
import { sendEvent, sendNamedEvent, sendScreenView } from '@/core/analytics/send';

const track = (event: string, properties: object) => sendNamedEvent(event, { ...getGlobalProperties(), ...properties });

/** Sent when a card of the feed opens its story. */
export const trackDiscoverClick = (title: string, position: number) => track('Discover Clicked', { title, position });

/** Sent when a link of the feed opens a product, a list or a page. */
export const trackDiscoverContentClicked = (title: string, position: number, link_id: string) =>
  track('Discover Content Clicked', { title, position, link_id });

const trackCarousel = (eventSuffix: string, title: string, position: number, more?: object) =>
  sendEvent(`Discover Product Carousel ${eventSuffix}`, { title, position: String(position), ...more });

export const trackProductCarouselOnDislay = (title: string, position: number) =>
  trackCarousel('Impression', title, position);
export const trackProductCarouselSwipe = (title: string, position: number, direction: 'left' | 'right') =>
  trackCarousel('Swipe', title, position, { direction });
export const trackProductCarouselClickThrough = (title: string, position: number, product_id: string) =>
  trackCarousel('Clickthrough', title, position, { product_id });

export const trackLandingPage = (title: string, landing_id: string) =>
  sendScreenView(title, { ...getGlobalProperties(), screen_name: title, screen_type: 'Landing Page', landing_id });

/** Sent for each step of the sweepstakes form in a story. */
export const trackSweepstakesStep = (step_name: string) =>
  sendEvent('Promotional Module View', { module_name: 'sweepstakes', module_type: 'logged in', step_name });

type Collection = { action_detail: string; collection_name: string; collection_badge: string; section: string };

/** Sent when the shopper taps a drop (a limited collection), even if nothing opens. */
export const trackCollectionClicked = (collection: Collection) => track('Collection Clicked', collection);

export const trackInboxScreenView = () => sendScreenView('inbox', getGlobalProperties());

/** The analytics reports use the misspelled event name "App Interation", so it must stay. */
export function trackInboxContentScreenView(interaction_name: string) {
  sendScreenView(`inbox/${interaction_name}`, getGlobalProperties());
  sendNamedEvent('App Interation', { interaction_type: 'Inbox View', interaction_name, ...getGlobalProperties() });
}

export const trackInboxContentClicked = (interaction_name: string) =>
  sendNamedEvent('App Interaction', { interaction_type: 'Inbox Click', interaction_name, ...getGlobalProperties() });
