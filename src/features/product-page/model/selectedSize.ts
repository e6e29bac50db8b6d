import { findRelevantSavedSizeVariant } from '@/commerce/sizes';
import type { VariantOption } from '@/records/product';
import type { SavedSize } from '@/records/user';
import { getSizes, hasOneSize, type PageProduct } from './product';

export type InitialSizeHints = {
  /** The code that the page was opened with. It may include a size. */
  productId: string;
  /** The size of the favourite from which the page was opened. */
  favouriteSize?: string;
  savedSizes?: SavedSize[];
};

/**
 * The size that the shopper has selected, and the colour that the page showed then. `size` is absent while only a waist
 * or only a length is selected.
 */
export type SizeChoice = { colour: string; size?: VariantOption };

function getInitialSize(
  sizes: VariantOption[],
  { productType }: PageProduct,
  hints: InitialSizeHints,
): VariantOption | undefined {
  const linkedSize = sizes.find(({ code }) => code === hints.productId);
  // The sizes of favourites and saved sizes are compared by name, so sizes without a name are left out.
  const namedSizes = sizes.filter(({ displaySizeDescription }) => displaySizeDescription);
  const favouriteSize = namedSizes.find(({ displaySizeDescription }) => displaySizeDescription === hints.favouriteSize);
  return linkedSize ?? favouriteSize ?? findRelevantSavedSizeVariant(hints.savedSizes, productType?.code, namedSizes);
}

/**
 * Returns the size that the page shows as selected and adds to the bag. The size from the link, the favourite or the
 * account is only used until the shopper selects one. In another colour, the selected size is either kept or removed.
 * The size "One Size" is always selected.
 */
export function getSelectedSize(
  product: PageProduct,
  choice: SizeChoice | undefined,
  { keepsSize, ...hints }: InitialSizeHints & { keepsSize: boolean },
): VariantOption | undefined {
  const sizes = getSizes(product);
  if (hasOneSize(product)) return sizes[0];
  if (!choice) return getInitialSize(sizes, product, hints);
  const { colour, size } = choice;
  if (colour === product.code) return sizes.find(({ code }) => code === size?.code);
  if (!keepsSize || !size) return undefined;
  return sizes.find(({ displaySizeDescription }) => displaySizeDescription === size.displaySizeDescription);
}
