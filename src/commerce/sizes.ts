import { isMerak } from '@/env';
import type { ProductSizeType, VariantOption } from '@/records/product';
import type { SavedSize } from '@/records/user';
import { VellDTO } from './vellDto';

const { ONE_DIMENSIONAL, TWO_DIMENSIONAL } = VellDTO.ProductSizeType;

/** A product in one colour has a code of nine digits. The codes of its sizes begin with it. */
export const extractPC9FromPC13 = (code: string) => code.slice(0, 9);
export const extractPC9FromProductId = extractPC9FromPC13;
export const isPC9 = (code: string) => code.trim().length === 9;
/** True if the list contains this colour of a product. @public */
export const containsPC9 = (list?: string[], pc9?: string) => Boolean(pc9 && list?.includes(pc9));

/**
 * Returns the size in a product code: "M", or "3234" for trousers. Outside India, there is a zero before the size,
 * which is removed.
 */
export function extractSizeFromPC13(code: string) {
  const colour = extractPC9FromPC13(code) + (isMerak ? '' : '0');
  return code.startsWith(colour) ? code.slice(colour.length) : code;
}

export function extractWaistLengthFromPC13(code: string) {
  // Even in India, some codes have a zero before the size. It can be removed, because no waist begins with a zero.
  const size = extractSizeFromPC13(code).replace(/^0/, '');
  return { waist: size.slice(0, 2), length: size.slice(2, 6) };
}

/** Returns "32W X 34L" for the separator "X", and "32W, 34L" for ",". */
export function getSizeDescription({ productType, size, waist, length }: SavedSize, separator: string) {
  if (productType.productSizeType === ONE_DIMENSIONAL) return size ?? '';
  if (productType.productSizeType !== TWO_DIMENSIONAL) return '';
  return `${waist}W${separator === ',' ? ', ' : ` ${separator} `}${length}L`;
}

export const getEmptySizeDescription = (sizeType?: string) => (sizeType === ONE_DIMENSIONAL ? '_' : '_W / _L');

export function getWaistAndLength(description: string) {
  const [waist = '', length = ''] = description.split('X');
  return { waist: waist.replace('W', '').trim(), length: length.replace('L', '').trim() };
}

export const formatDisplaySizeWithSlash = (description: string, sizeType?: ProductSizeType) =>
  sizeType === TWO_DIMENSIONAL ? description.replace('X', '/') : description;

export const findSavedSizeForThisCategory = (savedSizes: SavedSize[] = [], typeCode = '') =>
  savedSizes.find(({ productType }) => productType?.code === typeCode);

export const hasSavedSizeForThisCategory = (savedSizes?: SavedSize[], typeCode?: string) =>
  findSavedSizeForThisCategory(savedSizes, typeCode) !== undefined;

export function findRelevantSavedSizeVariant<T extends Pick<VariantOption, 'displaySizeDescription'>>(
  savedSizes?: SavedSize[],
  typeCode?: string,
  variantOptions: T[] = [],
) {
  const saved = findSavedSizeForThisCategory(savedSizes, typeCode);
  if (!saved) return undefined;
  const description = getSizeDescription(saved, 'X');
  return variantOptions.find(({ displaySizeDescription }) => displaySizeDescription === description);
}

/**
 * Returns a comparison function for `sort`. Sizes that are in `letterSizes` keep that sequence, and all others are
 * compared as numbers.
 */
export const sortVariantsBySize =
  <T>(getSize: (variant: T) => string, letterSizes: string[]) =>
  (a: T, b: T) => {
    const [first, second] = [getSize(a), getSize(b)];
    return letterSizes.includes(first)
      ? letterSizes.indexOf(first) - letterSizes.indexOf(second)
      : Number(first) - Number(second);
  };

/** Reads the sorted list of letter sizes, which the shop sends as JSON text. */
export function parseLetterSizes(text = '[]'): string[] {
  try {
    const letters: unknown = JSON.parse(text);
    return Array.isArray(letters) ? letters.map(String) : [];
  } catch {
    return [];
  }
}
