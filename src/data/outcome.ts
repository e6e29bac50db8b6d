import isEqual from 'lodash/isEqual';
import type { VellsClient } from '@/core/client';
import { createAndLogVellsError, isAnswerLost, type VellsException } from '@/core/errors';
import { personHasGone, rememberPerson } from '@/core/person';

/**
 * Finds out what has become of a change whose answer was lost. Gives the reply that it would have had, or nothing where
 * it has not happened, and fails where nobody can tell.
 */
export type Find<Arguments extends unknown[], Reply> = (
  client: VellsClient,
  ...values: Arguments
) => Promise<Reply | undefined | false> | undefined | false | typeof untold;

const untold = 'untold' as const;

/**
 * For what the shop can't be asked about: a new password would take a sign-in, and failed ones lock an account. Whoever
 * wants the same again sends it again, and the shop refuses what it has done before.
 */
export const nobodyCanTell = (): typeof untold => untold;

/** Makes a change end in what the shop has, however bad the connection is. */
export function settled<Arguments extends unknown[], Reply>(find: Find<Arguments, Reply>) {
  /** It may still be on its way: whoever asks for the same again gets no second one. */
  let doubt: { values: Arguments; failure: VellsException; isSamePerson: () => boolean } | undefined;

  return async (
    client: VellsClient,
    send: (...values: Arguments) => Promise<Reply>,
    ...values: Arguments
  ): Promise<Reply> => {
    const isSamePerson = rememberPerson();

    async function lookUp(failure: VellsException) {
      doubt = { values, failure, isSamePerson };
      const ask = async () => isSamePerson() && find(client, ...values);
      const found = await ask().catch(() => 'unknown' as const);
      if (!isSamePerson()) throw personHasGone();
      if (found === untold) doubt = undefined;
      if (found === untold || found === 'unknown')
        throw createAndLogVellsError({ devNote: failure.name, errorType: 'OutcomeUnknown' });
      if (found) doubt = undefined;
      return found;
    }

    const isRepeated = doubt?.isSamePerson() && isEqual(doubt.values, values);
    const known = isRepeated && doubt && (await lookUp(doubt.failure));
    doubt = undefined;
    if (known) return known;
    try {
      return await send(...values);
    } catch (error) {
      const found = isAnswerLost(error) && (await lookUp(error as VellsException));
      if (found) return found;
      throw error;
    }
  };
}
