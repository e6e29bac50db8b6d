import type { BagEdition } from './types';

/** The Indian bag, as soon as it is built. */
export const merak: BagEdition | undefined = undefined;
