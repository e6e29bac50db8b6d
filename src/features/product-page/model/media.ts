import { filterImages, getHDImageUrl } from '@/commerce/images';
import type { Product, ProductImage, ProductVideo } from '@/records/product';

export type Media = ProductImage | ProductVideo;

/** Returns the pictures of a product. If there is a video, it comes second. */
export function getMedia(gallery: Product['galleryImageList'] | undefined, showsVideos: boolean): Media[] {
  const [first, ...others] = filterImages(gallery?.galleryImage);
  const video = gallery?.videos?.find(({ format }) => format === 'Video');
  return [first, showsVideos && video?.url ? video : undefined, ...others].filter((media) => media !== undefined);
}

export const getHighResolutionUrl = ({ url }: { url: string }) => getHDImageUrl(encodeURI(url));
