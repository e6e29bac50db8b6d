import type { SizeOptions } from '@/data/mySize';
import type { SavedSize } from '@/records/user';

export type Chosen = Pick<SavedSize, 'size' | 'waist' | 'length'>;

export const chosenOf = ({ size, waist, length }: Partial<SavedSize> = {}): Chosen => ({ size, waist, length });

/** A list for a waist and one for a length, or a single one. Anything else cannot be chosen from. */
export const usableOptions = (options: SizeOptions[] = []) =>
  options.length === 1 || options.length === 2 ? options : undefined;

const partsOf = (options: SizeOptions[]): (keyof Chosen)[] => (options.length === 1 ? ['size'] : ['waist', 'length']);

/** What the list in this place chooses. */
export const partAt = (options: SizeOptions[], position: number) => partsOf(options)[position] as keyof Chosen;

/** Whether there is a whole size that is not saved yet. */
export function isNewSize(options: SizeOptions[], chosen: Chosen, saved?: SavedSize) {
  const parts = partsOf(options);
  return parts.every((part) => chosen[part]) && parts.some((part) => chosen[part] !== saved?.[part]);
}
