import type { SizeOptions } from '@/data/mySize';
import type { SavedSize } from '@/records/user';

export type Chosen = Pick<SavedSize, 'size' | 'waist' | 'length'>;

export const chosenOf = ({ size, waist, length }: Partial<SavedSize> = {}): Chosen => ({ size, waist, length });

/** Returns the options if the screen can show them: a single list, or one for the waist and one for the length. */
export const usableOptions = (options: SizeOptions[] = []) =>
  options.length === 1 || options.length === 2 ? options : undefined;

const partsOf = (options: SizeOptions[]): (keyof Chosen)[] => (options.length === 1 ? ['size'] : ['waist', 'length']);

/** Returns the part of the size that the list at this position selects. */
export const getSizePart = (options: SizeOptions[], position: number) => partsOf(options)[position] as keyof Chosen;

/** True if the size is complete and differs from the saved one. */
export function isNewSize(options: SizeOptions[], chosen: Chosen, saved?: SavedSize) {
  const parts = partsOf(options);
  return parts.every((part) => chosen[part]) && parts.some((part) => chosen[part] !== saved?.[part]);
}
