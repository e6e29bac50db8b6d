import uniqBy from 'lodash/uniqBy';

/** The width of a product picture in a carousel, relative to the screen width. */
export const carouselImgWidthRatio = 0.8933;
/** Width divided by height. */
export const productImgAspectRatio = 0.7171;
export const fullScreenImageAspectRatio = 1.73;

/** Where a picture is used. */
export const ImageFormatGroup = { Grid: 0, Regular: 1, Thumb: 2, Cart: 3, QvDesktop: 4 } as const;
export type ImageFormatGroup = (typeof ImageFormatGroup)[keyof typeof ImageFormatGroup];

const formats: Readonly<Record<ImageFormatGroup, string>> = {
  [ImageFormatGroup.Grid]: 'Grid_Mobile',
  [ImageFormatGroup.Regular]: 'Regular_Mobile',
  [ImageFormatGroup.Thumb]: 'Thumb_Mobile',
  [ImageFormatGroup.Cart]: 'Cart_Mobile',
  [ImageFormatGroup.QvDesktop]: 'Quickview_Desktop',
};

export const getImageFormat = (group: ImageFormatGroup = ImageFormatGroup.Regular) => formats[group];

type ImageChoice = {
  group?: ImageFormatGroup;
  format?: string;
  /** The name of another rendition, which replaces `format` in the URL. */
  forceS7FormatOverride?: string;
};

/** Returns the pictures of one format that have a URL, without duplicates. */
export function filterImages<T extends { url: string; format: string }>(
  images: T[] = [],
  { group, format = getImageFormat(group), forceS7FormatOverride: override }: ImageChoice = {},
): T[] {
  const matchingImages = images.filter((image) => image.url && image.format === format);
  const renamed = (image: T) => ({
    ...image,
    url: image.url.replace(format, () => override ?? ''),
    format: 'override',
  });
  return uniqBy(override ? matchingImages.map(renamed) : matchingImages, 'url');
}

export function getProductImageSize(screenWidth: number, margin = 8) {
  const width = screenWidth * carouselImgWidthRatio - margin;
  return { width, height: width / productImgAspectRatio };
}

const highDefinitionParameters = '$fmt=jpg&qlt=70&fit=crop,1&wid=1500&hei=2000';

/** Returns the URL of the same picture in a size that is large enough to zoom into. */
export const getHDImageUrl = (url: string) => url.replace(/\$.*/s, () => highDefinitionParameters);

/** Returns the width of a review card. If there are several reviews, the edge of the next card stays visible. */
export const getCardSizeForReviewScroll = (reviewCount: number, screenWidth: number) =>
  screenWidth * (reviewCount > 1 ? 0.65 : 0.9);
