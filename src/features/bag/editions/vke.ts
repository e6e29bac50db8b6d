import type { BagEdition } from './types';

/** The European bag, as soon as it is built. */
export const vke: BagEdition | undefined = undefined;
