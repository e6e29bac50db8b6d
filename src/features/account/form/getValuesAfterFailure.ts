import { isAnswerLost, type VellsException } from '@/core/errors';

/**
 * Returns the values that a form shows after a failure. If the answer was lost, all input stays: the account may
 * already have this password, and the shopper could not log in with another one.
 */
export const getValuesAfterFailure = <Values>(failure: VellsException, input: Values, clearedValues: Values): Values =>
  isAnswerLost(failure) ? input : clearedValues;
