import isEqual from 'lodash/isEqual';
import type { VellsClient } from '@/core/client';
import { createAndLogVellsError, isAnswerLost, type VellsException } from '@/core/errors';
import { createPersonChangedError, rememberPerson } from '@/core/person';

/**
 * Finds out, after a lost answer, whether the change was made. Resolves to the lost reply if it was, and to `undefined`
 * or false if it was not. Rejects if the outcome is unknown.
 */
export type LostAnswerRecovery<Arguments extends unknown[], Reply> = (
  client: VellsClient,
  ...values: Arguments
) => Promise<Reply | undefined | false> | undefined | false | typeof unrecoverable;

const unrecoverable = 'untold' as const;

/**
 * Use this for changes that the app cannot check after a lost answer. For example, it could test a new password only
 * with a sign-in, and failed sign-ins lock the account. If the shopper tries again, the request is sent again, and the
 * shop refuses a change that it has already made.
 */
export const outcomeUnknown = (): typeof unrecoverable => unrecoverable;

/**
 * Makes a change safe to repeat: after a lost answer it asks the shop for the outcome before it sends the same change
 * again.
 */
export function withLostAnswerRecovery<Arguments extends unknown[], Reply>(find: LostAnswerRecovery<Arguments, Reply>) {
  /**
   * The last change with an unknown outcome. It may still reach the shop, so the next call with the same arguments
   * first checks whether the change was made.
   */
  let uncertainChange: { values: Arguments; failure: VellsException; isSamePerson: () => boolean } | undefined;

  return async (
    client: VellsClient,
    send: (...values: Arguments) => Promise<Reply>,
    ...values: Arguments
  ): Promise<Reply> => {
    const isSamePerson = rememberPerson();

    async function lookUp(failure: VellsException) {
      uncertainChange = { values, failure, isSamePerson };
      const findOutcome = async () => isSamePerson() && find(client, ...values);
      const outcome = await findOutcome().catch(() => 'unknown' as const);
      if (!isSamePerson()) throw createPersonChangedError();
      if (outcome === unrecoverable) uncertainChange = undefined;
      if (outcome === unrecoverable || outcome === 'unknown')
        throw createAndLogVellsError({ devNote: failure.name, errorType: 'OutcomeUnknown' });
      if (outcome) uncertainChange = undefined;
      return outcome;
    }

    const isRepeated = uncertainChange?.isSamePerson() && isEqual(uncertainChange.values, values);
    const earlierReply = isRepeated && uncertainChange && (await lookUp(uncertainChange.failure));
    uncertainChange = undefined;
    if (earlierReply) return earlierReply;
    try {
      return await send(...values);
    } catch (error) {
      const lostReply = isAnswerLost(error) && (await lookUp(error as VellsException));
      if (lostReply) return lostReply;
      throw error;
    }
  };
}
