import pick from 'lodash/pick';
import { ImageFormatGroup } from '@/commerce/images';
import { isMerak } from '@/env';
import { type Texts, trKeys } from '@/i18n';
import type { ProductPrice, ProductTile, Swatch } from '@/records/product';

/** A product with the fields that a tile can show. Other sources than the product list leave out most of them. */
export type TileProduct = Pick<ProductTile, 'code' | 'name'> & Partial<ProductTile>;

const { ImageAltText, ProductList } = trKeys;

/** India's tiles show only these fields, and no favourite button. */
export const toIndianTile = (product: TileProduct): TileProduct =>
  pick(product, ['code', 'name', 'price', 'channels', 'swatches', 'galleryImageList']);

/**
 * The back ends send pictures in different fields. If a product has several of these fields, the one that suits a tile
 * best is used.
 */
function choosePictures({ galleryList, images, galleryImageList }: TileProduct) {
  if (galleryList?.galleryImage) return { images: galleryList.galleryImage, group: ImageFormatGroup.QvDesktop };
  if (images?.length) return { images, group: ImageFormatGroup.Grid };
  return { images: galleryImageList?.galleryImage ?? [], group: ImageFormatGroup.Regular };
}

export const getImageFormatGroup = (product: TileProduct) => choosePictures(product).group;
export const getProductImages = (product: TileProduct) => choosePictures(product).images;

export const isUnavailable = ({ comingSoon = false, soldOutForever = false }: TileProduct) =>
  comingSoon || soldOutForever;

export const availabilityLabel = ({ comingSoon }: TileProduct, texts: Texts) =>
  texts.string(comingSoon ? ProductList.COMING_SOON : ProductList.SOLD_OUT);

export function getAccessibilityPrice(price: Partial<ProductPrice> = {}, texts: Texts) {
  const { regularPriceFormattedValue: originalPrice = '', softPriceFormattedValue, hardPriceFormattedValue } = price;
  const salePrice = hardPriceFormattedValue || softPriceFormattedValue;
  if (!salePrice) return originalPrice;
  if (!hardPriceFormattedValue || !softPriceFormattedValue)
    return texts.string(ImageAltText.SALE_PRICE, { salePrice, originalPrice });
  return texts.string(ImageAltText.DOUBLE_SALE_PRICE, {
    salePrice,
    firstSalePrice: softPriceFormattedValue,
    originalPrice,
  });
}

/**
 * The name, the price and the labels of a tile as one text for screen readers. In India, the text contains only the
 * name.
 */
export function getAccessibilityLabel(product: TileProduct, goldLoop: boolean, texts: Texts) {
  const { merchantBadge, name, price, preOrder, promotionalBadge } = product;
  if (isMerak) return texts.string(ProductList.GOTO_DETAILS, { productName: name });
  const alert = (text: string) => `${text}, alert`;
  const availability = availabilityLabel(product, texts);
  const pieces = [
    goldLoop ? texts.string(ProductList.GOLDLOOPLABEL) : [],
    merchantBadge || [],
    name,
    getAccessibilityPrice(price, texts),
    preOrder ? texts.string(ProductList.PRE_ORDER) : '',
    isUnavailable(product) ? (product.comingSoon ? availability : alert(availability)) : [],
    promotionalBadge ? alert(promotionalBadge) : [],
  ];
  return pieces
    .flat()
    .map((piece) => `${piece},\n`)
    .join('');
}

const maxSwatches = 4;

/** Converts a swatch of India's shop to the format of the other shops. Some swatches have no code. */
const toVariantOption = ({ code, imageUrl }: Partial<Swatch>) => ({
  code,
  variantOptionQualifiers: [{ qualifier: 'swatch' as const, value: imageUrl }],
});

/** `visibleSwatches` contains the last four colours, and `hiddenCount` is the number of the others. */
export function getTileSwatches({ variantOptions, swatches = [] }: Pick<TileProduct, 'variantOptions' | 'swatches'>) {
  const all = (
    variantOptions ?? swatches.filter(({ purchasable, imageUrl }) => purchasable && imageUrl).map(toVariantOption)
  )
    .filter(({ variantOptionQualifiers }) => variantOptionQualifiers)
    .map(({ code, variantOptionQualifiers }) => ({
      code,
      imageUrl: variantOptionQualifiers.find(({ qualifier }) => qualifier === 'swatch')?.value,
    }));
  return { visibleSwatches: all.slice(-maxSwatches), hiddenCount: Math.max(0, all.length - maxSwatches) };
}
