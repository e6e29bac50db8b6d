import { CMSBanner, type CMSBannerProps } from './CMSBanner';
import { MultiCarousel, type MultiCarouselProps } from './carousel/MultiCarousel';
import type { Instance } from './cms/provider';
import { type CMSData, withCMSProvider } from './withCMSProvider';

/** Laid over what the banners set themselves. */
export type BannerCarouselProps = Partial<MultiCarouselProps<Instance>>;

/** One banner on each page. */
export const CMSBannerCarousel = withCMSProvider(
  ({ carouselProps, ...banner }: CMSBannerProps & CMSData & { carouselProps?: BannerCarouselProps }) => (
    <CMSBanner {...banner}>
      {(instances, renderInstance) => (
        <MultiCarousel itemsPerPage={1} items={instances} renderItem={renderInstance} {...carouselProps} />
      )}
    </CMSBanner>
  ),
);

/** One banner below the other. */
export const CMSBannerStacked = withCMSProvider((banner: CMSBannerProps & CMSData) => (
  <CMSBanner {...banner}>{(instances, renderInstance) => instances.map(renderInstance)}</CMSBanner>
));
