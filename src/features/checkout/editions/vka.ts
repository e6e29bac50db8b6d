import type { CheckoutEdition } from './types';

/** The American checkout, as soon as it is built. */
export const vka: CheckoutEdition | undefined = undefined;
