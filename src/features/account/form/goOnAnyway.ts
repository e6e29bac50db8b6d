import { createAndLogVellsError } from '@/core/errors';

/**
 * A step behind a sign-in or a new account. Those hold whatever fails afterwards, so the failure is reported and the
 * person goes on.
 */
export async function goOnAnyway(step: string, run: () => unknown) {
  try {
    await run();
  } catch (error) {
    createAndLogVellsError({ error, devNote: `After a sign-in: ${step}` });
  }
}
