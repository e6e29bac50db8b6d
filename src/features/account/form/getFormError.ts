import type { VellsException } from '@/core/errors';

/** Returns the form's status if it is an error of the app. */
export const getFormError = (status: unknown): VellsException | undefined =>
  (status as VellsException | undefined)?.isVellsError ? (status as VellsException) : undefined;
