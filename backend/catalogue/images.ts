import type { ImageFormat, ProductImage, ProductVideo } from '../../src/records/product.ts';
import type { Item } from './styles.ts';

export const productViews = ['front', 'back', 'detail', 'backDetail'] as const;
export type View = (typeof productViews)[number];

/**
 * The sizes of product pictures. A picture's address has the size's `name` between two "$". The app replaces this name
 * to get another size. Pictures without a `height` are portraits.
 */
export const renditions: Record<ImageFormat, { name: string; width: number; height?: number }> = {
  Grid_Mobile: { name: 'grid_mobile_full', width: 440 },
  Regular_Mobile: { name: 'regular_mobile', width: 750 },
  Thumb_Mobile: { name: 'thumb_mobile', width: 160 },
  Cart_Mobile: { name: 'cart_mobile', width: 260, height: 260 },
  Quickview_Desktop: { name: 'qv_desktop_full', width: 440 },
  Swatch: { name: 'swatch', width: 48 },
};

const imageAddress = (origin: string, { code }: Item, view: View | 'swatch', format: ImageFormat): string =>
  `${origin}/pictures/products/${code}-${view}.jpg?$${renditions[format].name}$`;

/** The address of a picture of the fabric or, for gift cards, of the card. */
export const swatchAddress = (origin: string, item: Item): string =>
  item.style.line.giftCard
    ? `${origin}/pictures/products/${item.code}-front.jpg?wid=120&hei=96`
    : imageAddress(origin, item, 'swatch', 'Swatch');

/** Returns the pictures of the item in all given formats. Gift cards only have a front view. */
export function imagesOf(origin: string, item: Item, ...formats: ImageFormat[]): ProductImage[] {
  const { line, name } = item.style;
  const views = line.giftCard ? productViews.slice(0, 1) : productViews;
  return formats.flatMap((format) =>
    views.map((view) => ({
      format,
      url: imageAddress(origin, item, view, format),
      altText: `${name}, ${item.colour.name}, ${view}`,
    })),
  );
}

export const filmOf = (origin: string, { code, style }: Item): ProductVideo => ({
  format: 'Video',
  url: `${origin}/pictures/films/${code}.mp4`,
  altText: style.name,
});
