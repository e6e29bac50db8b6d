import { sortVariantsBySize } from '@/commerce/sizes';
import type { VariantOption } from '@/records/product';
import { type PageProduct, sizesOf } from './product';

export type ArrangedSizes = { options: VariantOption[]; variantWaist?: string[]; variantLength?: string[] };

export const asTheyCome = (product: PageProduct): ArrangedSizes => ({
  options: sizesOf(product),
  variantWaist: product.variantWaist,
  variantLength: product.variantLength,
});

const byNumber = (values: string[] = []) => [...values].sort((a, b) => Number(a) - Number(b));

/** Waists that the colour is sold in, by number; other sizes by the shop's letters. */
export function arrangeIndianSizes(product: PageProduct, letters: string[]): ArrangedSizes {
  const { code, variantWaist, variantLength, swatchAvailabilities } = product;
  const options = sizesOf(product);
  if (!variantWaist?.length)
    return { options: [...options].sort(sortVariantsBySize((size) => size.displaySizeDescription, letters)) };
  const own = swatchAvailabilities?.find((swatch) => swatch.code === code)?.variantsAvailability ?? [];
  const waists = variantWaist.filter((waist) => own.some((variant) => variant.waist === waist));
  // Where nothing is said of the colour nobody could buy it: its sizes themselves tell what it is made in.
  return {
    options,
    variantWaist: byNumber(waists.length > 0 ? waists : variantWaist),
    variantLength: byNumber(variantLength),
  };
}
