import type { VariantOption } from '@/records/product';
import { extractWaistLengthFromPC13 } from './sizes';
import { isSizeAvailable, type SizeStock } from './variantStock';

export type WaistAndLength = { waist?: string; length?: string };

export const readWaistAndLength = (variant?: Pick<VariantOption, 'code'>): WaistAndLength =>
  variant ? extractWaistLengthFromPC13(variant.code) : {};

const createWaistAndLengthFilter =
  ({ waist, length }: WaistAndLength) =>
  (variant: VariantOption) => {
    const variantMeasures = readWaistAndLength(variant);
    return (!waist || variantMeasures.waist === waist) && (!length || variantMeasures.length === length);
  };

export const hasMatchingVariant = (variants: VariantOption[], measures: WaistAndLength) =>
  variants.some(createWaistAndLengthFilter(measures));

export const isAnySizeAvailable = (variants: VariantOption[], measures: WaistAndLength, stock: SizeStock) =>
  variants.filter(createWaistAndLengthFilter(measures)).some((variant) => isSizeAvailable(variant, stock));

/** Returns the size with this waist and length, or `undefined` until both are chosen. */
export const findSize = (variants: VariantOption[], measures: WaistAndLength) =>
  measures.waist && measures.length ? variants.find(createWaistAndLengthFilter(measures)) : undefined;

/**
 * Returns the selection after the shopper has tapped a waist or a length. If no size has the chosen waist together with
 * the chosen length, only the tapped one stays selected.
 */
export function selectWaistOrLength(
  variants: VariantOption[],
  selected: WaistAndLength,
  tapped: WaistAndLength,
): WaistAndLength {
  const both = { ...selected, ...tapped };
  return hasMatchingVariant(variants, both) ? both : tapped;
}
