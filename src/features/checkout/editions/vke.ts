import type { CheckoutEdition } from './types';

/** The European checkout, as soon as it is built. */
export const vke: CheckoutEdition | undefined = undefined;
