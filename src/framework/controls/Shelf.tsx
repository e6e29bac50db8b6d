import type { ReactNode } from 'react';
import { View } from '@/platform/ui';
import { type BannerCarouselProps, CMSBannerCarousel, type ContentProvider } from '../content';

type Props = {
  provider: ContentProvider;
  group: string;
  identifier?: string;
  carouselHeight?: number;
  topCarouselProps?: BannerCarouselProps;
  bottomCarouselProps?: BannerCarouselProps;
  children?: ReactNode;
};

/** Shows its children between two banner carousels from the CMS. */
export function Shelf({ provider, group, identifier, carouselHeight, children, ...props }: Props) {
  const plain = { style: { height: carouselHeight }, renderPageIndicator: () => null };
  const source = { cmsProviderManagementConfig: provider, cmsProviderGroup: group, cmsProviderIdentifier: identifier };
  return (
    <View>
      <CMSBannerCarousel {...source} cmsProviderSlot="Banner-Top" carouselProps={props.topCarouselProps ?? plain} />
      {children}
      <CMSBannerCarousel
        {...source}
        cmsProviderSlot="Banner-Bottom"
        carouselProps={props.bottomCarouselProps ?? plain}
      />
    </View>
  );
}
