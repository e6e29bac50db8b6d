import { findRelevantSavedSizeVariant } from '@/commerce/sizes';
import type { VariantOption } from '@/records/product';
import type { SavedSize } from '@/records/user';
import { hasOneSize, type PageProduct, sizesOf } from './product';

export type Wishes = {
  /** The code that the page was opened with, which may name a size. */
  productId: string;
  /** The size on the label that was scanned. */
  scannedSize?: string;
  savedSizes?: SavedSize[];
};

/** What the shopper has settled on, and in which colour. Half of a waist and length is no size yet. */
export type Choice = { colour: string; size?: VariantOption };

function firstSize(sizes: VariantOption[], { productType }: PageProduct, wishes: Wishes): VariantOption | undefined {
  const asked = sizes.find(({ code }) => code === wishes.productId);
  // One that the shop gives no name can be neither scanned nor saved.
  const named = sizes.filter(({ displaySizeDescription }) => displaySizeDescription);
  const scanned = named.find(({ displaySizeDescription }) => displaySizeDescription === wishes.scannedSize);
  return asked ?? scanned ?? findRelevantSavedSizeVariant(wishes.savedSizes, productType?.code, named);
}

/**
 * The size on show, which is the one that goes into the bag. Wishes count until there is a choice. In another colour
 * the chosen size is either kept or has to be chosen anew: no other one ever takes its place.
 */
export function chosenSize(
  product: PageProduct,
  choice: Choice | undefined,
  { keepsSize, ...wishes }: Wishes & { keepsSize: boolean },
): VariantOption | undefined {
  const sizes = sizesOf(product);
  if (hasOneSize(product)) return sizes[0];
  if (!choice) return firstSize(sizes, product, wishes);
  const { colour, size } = choice;
  if (colour === product.code) return sizes.find(({ code }) => code === size?.code);
  if (!keepsSize || !size) return undefined;
  return sizes.find(({ displaySizeDescription }) => displaySizeDescription === size.displaySizeDescription);
}
