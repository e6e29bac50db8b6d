export { DiscoveryService } from './content/DiscoveryService';
export { getElevatedPLPContent } from './content/elevatedList';
export * from './content/feedItems';

export {
  DiscoverEyebrowText,
  DiscoverHeadlineText,
} from './feed/DiscoverTexts';
export { FeedStack } from './feed/FeedStack';
export { useDeepLinks } from './feed/useDeepLinks';

export { InboxContainer } from './inbox/InboxContainer';
