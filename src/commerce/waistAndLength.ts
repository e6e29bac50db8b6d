import type { VariantOption } from '@/records/product';
import { extractWaistLengthFromPC13 } from './sizes';
import { isSizeAvailable, type SizeStock } from './variantStock';

export type Measures = { waist?: string; length?: string };

export const getMeasures = (variant?: Pick<VariantOption, 'code'>): Measures =>
  variant ? extractWaistLengthFromPC13(variant.code) : {};

const matchesMeasures =
  ({ waist, length }: Measures) =>
  (variant: VariantOption) => {
    const own = getMeasures(variant);
    return (!waist || own.waist === waist) && (!length || own.length === length);
  };

export const hasMatchingVariant = (variants: VariantOption[], measures: Measures) =>
  variants.some(matchesMeasures(measures));

export const isAnySizeAvailable = (variants: VariantOption[], measures: Measures, stock: SizeStock) =>
  variants.filter(matchesMeasures(measures)).some((variant) => isSizeAvailable(variant, stock));

/** Returns the size with this waist and length, or `undefined` until both are chosen. */
export const findSize = (variants: VariantOption[], measures: Measures) =>
  measures.waist && measures.length ? variants.find(matchesMeasures(measures)) : undefined;

/**
 * Returns the selection after the shopper has tapped a waist or a length. If no size has the chosen waist together with
 * the chosen length, only the tapped one stays selected.
 */
export function chooseMeasure(variants: VariantOption[], chosen: Measures, tapped: Measures): Measures {
  const both = { ...chosen, ...tapped };
  return hasMatchingVariant(variants, both) ? both : tapped;
}
