import { filterImages, ImageFormatGroup } from '@/commerce/images';
import type { PurchaseSummary } from '@/records/india';
import type { DeepPartial, Line } from './records';

type Product = DeepPartial<PurchaseSummary['entries'][number]['product']>;

/**
 * In India, some values of an order line are in its `product`. This copies them to the fields that the other editions
 * use.
 */
export function normaliseIndianLine<Given extends Line & { product?: Product }>({ product, ...line }: Given): Line {
  const images = (product?.galleryImageList?.galleryImage ?? []).map(({ format = '', url = '' }) => ({ format, url }));
  return {
    ...line,
    imageUrl: filterImages(images, { group: ImageFormatGroup.Thumb })[0]?.url,
    styleName: line.styleName || product?.name,
    skuSize: product?.baseOptions?.[0]?.selected?.displaySizeDescription ?? line.skuSize,
    product: { code: product?.code, name: product?.name },
  };
}
