import isEqual from 'lodash/isEqual';
import type { VellsClient } from '@/core/client';
import { createAndLogVellsError, isAnswerLost, type VellsErrorType, type VellsException } from '@/core/errors';
import { personHasGone, rememberPerson } from '@/core/person';

/**
 * Finds out what has become of a change whose answer was lost, or that was refused, perhaps because it was done before:
 * connections repeat requests by themselves. Gives the reply that it would have had, or nothing where it has not
 * happened, and fails where nobody can tell. `failure` is how the change seems to have ended.
 */
export type Find<Arguments extends unknown[], Reply> = (
  client: VellsClient,
  failure: VellsException,
  ...values: Arguments
) => Promise<Reply | undefined | false> | undefined | false;

/** Nobody was asked, or the person who has asked does not wait for the answer. */
const notSent: VellsErrorType[] = ['InvalidHybrisTokenLocal', 'InvalidHybrisTokenRemote', 'UserCancelledLogin'];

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
      const isLost = isAnswerLost(failure);
      doubt = isLost ? { values, failure, isSamePerson } : undefined;
      const ask = async () => isSamePerson() && find(client, failure, ...values);
      // A refusal holds until something else is known.
      const found = await ask().catch(() => (isLost ? 'unknown' : undefined));
      if (!isSamePerson()) throw personHasGone();
      if (found === 'unknown') throw createAndLogVellsError({ devNote: failure.name, errorType: 'OutcomeUnknown' });
      if (found) doubt = undefined;
      return found;
    }

    const isRepeated = doubt?.isSamePerson() && isEqual(doubt.values, values);
    const known = isRepeated && doubt && (await lookUp(doubt.failure));
    if (known) return known;
    try {
      const reply = await send(...values);
      doubt = undefined;
      return reply;
    } catch (error) {
      const failure = error as VellsException;
      const found = failure.isVellsError && !notSent.includes(failure.errorType) && (await lookUp(failure));
      if (found) return found;
      throw failure;
    }
  };
}
