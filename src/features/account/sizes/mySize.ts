import type { SizeOptions } from '@/data/mySize';
import type { SavedSize } from '@/records/user';

export type ChosenSize = Pick<SavedSize, 'size' | 'waist' | 'length'>;

export const toChosenSize = ({ size, waist, length }: Partial<SavedSize> = {}): ChosenSize => ({ size, waist, length });

/** Returns the options if the screen can show them: a single list, or one for the waist and one for the length. */
export const getUsableOptions = (options: SizeOptions[] = []) =>
  options.length === 1 || options.length === 2 ? options : undefined;

const getSizeParts = (options: SizeOptions[]): (keyof ChosenSize)[] =>
  options.length === 1 ? ['size'] : ['waist', 'length'];

/** Returns what the list at this position selects: "size" for a single list, and otherwise "waist" or "length". */
export const getSizePart = (options: SizeOptions[], position: number) =>
  getSizeParts(options)[position] as keyof ChosenSize;

/** True if the size is complete and differs from the saved one. */
export function isNewSize(options: SizeOptions[], chosen: ChosenSize, saved?: SavedSize) {
  const parts = getSizeParts(options);
  return parts.every((part) => chosen[part]) && parts.some((part) => chosen[part] !== saved?.[part]);
}
