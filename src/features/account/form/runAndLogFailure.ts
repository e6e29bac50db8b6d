import { createAndLogVellsError } from '@/core/errors';

/**
 * Runs a step that follows a successful login or registration. If the step fails, the error is only logged, so that the
 * shopper can continue.
 */
export async function runAndLogFailure(step: string, run: () => unknown) {
  try {
    await run();
  } catch (error) {
    createAndLogVellsError({ error, devNote: `After a sign-in: ${step}` });
  }
}
