import { sortVariantsBySize } from '@/commerce/sizes';
import type { VariantOption } from '@/records/product';
import { getSizes, type PageProduct } from './product';

export type ArrangedSizes = { options: VariantOption[]; variantWaist?: string[]; variantLength?: string[] };

export const keepSizeSequence = (product: PageProduct): ArrangedSizes => ({
  options: getSizes(product),
  variantWaist: product.variantWaist,
  variantLength: product.variantLength,
});

const sortByNumber = (values: string[] = []) => [...values].sort((a, b) => Number(a) - Number(b));

/**
 * Offers only the waists that exist in the colour, sorted by number. Other sizes are sorted by the shop's list of
 * `letterSizes`, or by number.
 */
export function arrangeIndianSizes(product: PageProduct, letterSizes: string[]): ArrangedSizes {
  const { code, variantWaist, variantLength, swatchAvailabilities } = product;
  const options = getSizes(product);
  if (!variantWaist?.length)
    return { options: [...options].sort(sortVariantsBySize((size) => size.displaySizeDescription, letterSizes)) };
  const variants = swatchAvailabilities?.find((swatch) => swatch.code === code)?.variantsAvailability ?? [];
  const waists = variantWaist.filter((waist) => variants.some((variant) => variant.waist === waist));
  // If the shop lists no waists for the colour, all waists are offered, because the product cannot be bought without a
  // waist.
  return {
    options,
    variantWaist: sortByNumber(waists.length > 0 ? waists : variantWaist),
    variantLength: sortByNumber(variantLength),
  };
}
