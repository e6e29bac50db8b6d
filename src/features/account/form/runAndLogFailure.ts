import { createAndLogVellsError } from '@/core/errors';

/**
 * Runs a step after a login or a registration. Those have succeeded whatever fails afterwards, so the failure is logged
 * and the shopper can continue.
 */
export async function runAndLogFailure(step: string, run: () => unknown) {
  try {
    await run();
  } catch (error) {
    createAndLogVellsError({ error, devNote: `After a sign-in: ${step}` });
  }
}
