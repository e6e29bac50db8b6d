import type { Payments } from './types';

/** How American bags are paid. */
export const vkaPayments: Payments = {
  lines: () => [],
  ways: { other: { isReady: () => false, place: async () => undefined } },
};
