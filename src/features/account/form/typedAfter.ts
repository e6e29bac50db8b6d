import { isAnswerLost, type VellsException } from '@/core/errors';

/**
 * What a form holds after a failure. Where nobody has refused anything, all that was typed stays: the account may have that
 * very password by now, and whoever had to type another one would not get in with it.
 */
export const typedAfter = <Values>(failure: VellsException, typed: Values, emptied: Values): Values =>
  isAnswerLost(failure) ? typed : emptied;
