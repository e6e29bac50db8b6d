import { findRelevantSavedSizeVariant } from '@/commerce/sizes';
import type { VariantOption } from '@/records/product';
import type { SavedSize } from '@/records/user';
import { hasOneSize, type PageProduct, sizesOf } from './product';

type Wishes = {
  /** The code that the page was opened with, which may name a size. */
  productId: string;
  /** The size on the label that was scanned. */
  scannedSize?: string;
  savedSizes?: SavedSize[];
};

/** The size that the page begins with; the shopper's own choice comes before it. */
export function firstSize(product: PageProduct, wishes: Wishes): VariantOption | undefined {
  const sizes = sizesOf(product);
  if (hasOneSize(product)) return sizes[0];
  const asked = sizes.find(({ code }) => code === wishes.productId);
  const scanned = sizes.find(({ displaySizeDescription }) => displaySizeDescription === wishes.scannedSize);
  return asked ?? scanned ?? findRelevantSavedSizeVariant(wishes.savedSizes, product.productType?.code, sizes);
}
