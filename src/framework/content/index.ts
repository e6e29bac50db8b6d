export { type BannerCarouselProps, CMSBannerCarousel, CMSBannerStacked } from './banners';
export { CMSBanner } from './CMSBanner';
export { CMSFeedback } from './CMSFeedback';
export { MultiCarousel } from './carousel/MultiCarousel';
export { PageIndicator } from './carousel/PageIndicator';
export { ContentManagementSystem } from './cms/ContentManagementSystem';
export { CoreContentManagementSystemProvider } from './cms/CoreContentManagementSystemProvider';
export {
  ContentManagementSystemEnvironment,
  ContentManagementSystemProvider,
  type ContentProvider,
} from './cms/provider';
export { withCMSProvider } from './withCMSProvider';
export * from './zoom';
