import type { BagEdition } from './types';

/** The American bag, as soon as it is built. */
export const vka: BagEdition | undefined = undefined;
