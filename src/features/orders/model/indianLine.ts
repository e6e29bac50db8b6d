import { filterImages, ImageFormatGroup } from '@/commerce/images';
import type { PurchaseSummary } from '@/records/india';
import type { DeepPartial, Line } from './records';

type Product = DeepPartial<PurchaseSummary['entries'][number]['product']>;

/** In India, the product contains some values that the line itself contains in other editions. */
export function toIndianLine<Given extends Line & { product?: Product }>({ product, ...line }: Given): Line {
  const images = (product?.galleryImageList?.galleryImage ?? []).map(({ format = '', url = '' }) => ({ format, url }));
  return {
    ...line,
    imageUrl: filterImages(images, { group: ImageFormatGroup.Thumb })[0]?.url,
    styleName: line.styleName || product?.name,
    skuSize: product?.baseOptions?.[0]?.selected?.displaySizeDescription ?? line.skuSize,
    product: { code: product?.code, name: product?.name },
  };
}
