import type { VellsException } from '@/core/errors';

/** The failure that a form was left with, if it is one of the app's own. */
export const errorOf = (status: unknown): VellsException | undefined =>
  (status as VellsException | undefined)?.isVellsError ? (status as VellsException) : undefined;
