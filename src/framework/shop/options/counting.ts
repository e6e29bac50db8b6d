import { digitsOnly } from '@/commerce/inputMask';

export const canDecrease = (count: number, lowerLimit = 0) => count > lowerLimit;

/** Returns whether the count may grow. Without an upper limit, or with a limit of 0, it may not. */
export const canIncrease = (count: number, upperLimit?: number) => Boolean(upperLimit && count < upperLimit);

/** Returns the typed number, but at most `upperLimit`, or undefined if the text contains no digits. */
export function parseTypedCount(text: string, upperLimit?: number) {
  const digits = digitsOnly(text);
  if (!digits) return undefined;
  return Math.min(Number(digits), upperLimit || Number.POSITIVE_INFINITY);
}
