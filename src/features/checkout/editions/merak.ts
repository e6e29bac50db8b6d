import type { CheckoutEdition } from './types';

/** The Indian checkout, as soon as it is built. */
export const merak: CheckoutEdition | undefined = undefined;
