import { isAnswerLost, type VellsException } from '@/core/errors';

/**
 * Returns the values that a form shows after a failure. After a lost answer, the form keeps all input: the account may
 * already have this password, so the shopper must be able to send the same one again.
 */
export const getValuesAfterFailure = <Values>(failure: VellsException, input: Values, clearedValues: Values): Values =>
  isAnswerLost(failure) ? input : clearedValues;
