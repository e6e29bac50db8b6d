export { trackDiscoverClick, trackDiscoverContentClicked } from './analytics';
export {
  AspectRatios,
  calculateAspectRatio,
  closeTo,
  getAspectRatio,
  isHorizontal,
  isVertical,
} from './content/aspectRatio';
export { setCarouselItems } from './content/carousels';
export { DiscoveryService } from './content/DiscoveryService';
export { getElevatedPLPContent } from './content/elevatedList';
export * from './content/feedItems';
export {
  DiscoverMediaStyles,
  generateSpacingStyles,
  getCarouselStyle,
  getFeedStyle,
  HeadlineStyles,
  NonDynamicFeedStyles,
} from './content/feedStyles';
export { CMSDTO, CSCMS, Discovery, discoveryEntryKeys } from './content/types';
export { CardBackgroundMedia } from './feed/CardBackgroundMedia';
export {
  DiscoverButton,
  DiscoverEyebrowText,
  DiscoverHeadlineText,
  getEllipsesAtCharacter,
} from './feed/DiscoverTexts';
export { FeedStack } from './feed/FeedStack';
export { useDeepLinks } from './feed/useDeepLinks';
export { useIsMount } from './feed/useIsMount';
export { InboxContainer } from './inbox/InboxContainer';
export { fetchL1CategoryCarousels } from './shop/l1Carousels';
