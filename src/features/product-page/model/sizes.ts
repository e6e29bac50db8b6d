import { sortVariantsBySize } from '@/commerce/sizes';
import type { VariantOption } from '@/records/product';
import { type PageProduct, sizesOf } from './product';

export type ArrangedSizes = { options: VariantOption[]; variantWaist?: string[]; variantLength?: string[] };

export const keepSizeOrder = (product: PageProduct): ArrangedSizes => ({
  options: sizesOf(product),
  variantWaist: product.variantWaist,
  variantLength: product.variantLength,
});

const byNumber = (values: string[] = []) => [...values].sort((a, b) => Number(a) - Number(b));

/**
 * Offers only the waists that exist in the colour, sorted by number. Other sizes are sorted by the shop's list of
 * `letters`.
 */
export function arrangeIndianSizes(product: PageProduct, letters: string[]): ArrangedSizes {
  const { code, variantWaist, variantLength, swatchAvailabilities } = product;
  const options = sizesOf(product);
  if (!variantWaist?.length)
    return { options: [...options].sort(sortVariantsBySize((size) => size.displaySizeDescription, letters)) };
  const own = swatchAvailabilities?.find((swatch) => swatch.code === code)?.variantsAvailability ?? [];
  const waists = variantWaist.filter((waist) => own.some((variant) => variant.waist === waist));
  // If the shop lists no waists for the colour, all waists are offered. Otherwise the product could not be bought.
  return {
    options,
    variantWaist: byNumber(waists.length > 0 ? waists : variantWaist),
    variantLength: byNumber(variantLength),
  };
}
