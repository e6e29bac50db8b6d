import type { SizeOptions } from '@/data/mySize';
import type { SavedSize } from '@/records/user';

export type ChosenSize = Pick<SavedSize, 'size' | 'waist' | 'length'>;

export const toChosenSize = ({ size, waist, length }: Partial<SavedSize> = {}): ChosenSize => ({ size, waist, length });

/** Returns the options if the screen can show them: a single list, or one for the waist and one for the length. */
export const getUsableSizeOptions = (options: SizeOptions[] = []) =>
  options.length === 1 || options.length === 2 ? options : undefined;

const getSizeKeys = (options: SizeOptions[]): (keyof ChosenSize)[] =>
  options.length === 1 ? ['size'] : ['waist', 'length'];

/** Returns what the list at this position selects: "size" for a single list, and otherwise "waist" or "length". */
export const getSizeKey = (options: SizeOptions[], position: number) =>
  getSizeKeys(options)[position] as keyof ChosenSize;

/** True if the size is complete and differs from the saved one. */
export function canSaveSize(options: SizeOptions[], size: ChosenSize, saved?: SavedSize) {
  const parts = getSizeKeys(options);
  return parts.every((part) => size[part]) && parts.some((part) => size[part] !== saved?.[part]);
}
