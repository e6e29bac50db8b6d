import type { VellsException } from '@/core/errors';

/** Returns the status of a form if it is an error. */
export const getFormError = (status: unknown): VellsException | undefined =>
  (status as VellsException | undefined)?.isVellsError ? (status as VellsException) : undefined;
