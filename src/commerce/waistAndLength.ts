import type { VariantOption } from '@/records/product';
import { extractWaistLengthFromPC13 } from './sizes';
import { isSizeAvailable, type SizeStock } from './variantStock';

export type Measures = { waist?: string; length?: string };

export const measuresOf = (variant?: Pick<VariantOption, 'code'>): Measures =>
  variant ? extractWaistLengthFromPC13(variant.code) : {};

const having =
  ({ waist, length }: Measures) =>
  (variant: VariantOption) => {
    const own = measuresOf(variant);
    return (!waist || own.waist === waist) && (!length || own.length === length);
  };

export const isMade = (variants: VariantOption[], measures: Measures) => variants.some(having(measures));

export const areAvailable = (variants: VariantOption[], measures: Measures, stock: SizeStock) =>
  variants.filter(having(measures)).some((variant) => isSizeAvailable(variant, stock));

/** Returns `undefined` until both measures are chosen. */
export const findSize = (variants: VariantOption[], measures: Measures) =>
  measures.waist && measures.length ? variants.find(having(measures)) : undefined;

/**
 * Returns the selection after a tap. If the new measure does not exist together with the old one, the old one is
 * deselected: the shopper must not see a size that does not exist.
 */
export function chooseMeasure(variants: VariantOption[], chosen: Measures, tapped: Measures): Measures {
  const both = { ...chosen, ...tapped };
  return isMade(variants, both) ? both : tapped;
}
