import type { VellsException } from '@/core/errors';

/** Returns the error in the status of a form, or `undefined` if the status is not an error. */
export const getFormError = (status: unknown): VellsException | undefined =>
  (status as VellsException | undefined)?.isVellsError ? (status as VellsException) : undefined;
