import { CMSBanner, type CMSBannerProps } from './CMSBanner';
import { MultiCarousel, type MultiCarouselProps } from './carousel/MultiCarousel';
import type { Instance } from './cms/provider';
import { type CMSData, withCMSProvider } from './withCMSProvider';

/** Props for the carousel. They override those that `CMSBannerCarousel` sets. */
export type BannerCarouselProps = Partial<MultiCarouselProps<Instance>>;

/** A carousel that shows one banner at a time. */
export const CMSBannerCarousel = withCMSProvider(
  ({ carouselProps, ...banner }: CMSBannerProps & CMSData & { carouselProps?: BannerCarouselProps }) => (
    <CMSBanner {...banner}>
      {(instances, renderInstance) => (
        <MultiCarousel itemsPerPage={1} items={instances} renderItem={renderInstance} {...carouselProps} />
      )}
    </CMSBanner>
  ),
);

/** Shows the banners below each other. */
export const CMSBannerStacked = withCMSProvider((banner: CMSBannerProps & CMSData) => (
  <CMSBanner {...banner}>{(instances, renderInstance) => instances.map(renderInstance)}</CMSBanner>
));
