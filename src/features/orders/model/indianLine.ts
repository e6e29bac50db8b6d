import { filterImages, ImageFormatGroup } from '@/commerce/images';
import type { PurchaseSummary } from '@/records/india';
import type { Line, Partly } from './records';

type Product = Partly<PurchaseSummary['entries'][number]['product']>;

/** India tells of a product what elsewhere stands in the line itself. */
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
