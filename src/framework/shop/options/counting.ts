import { digitsOnly } from '@/commerce/mask';

/** Without an upper limit, or with none but 0, nothing can be added by a button. */
export const canDecrease = (count: number, lowerLimit = 0) => count > lowerLimit;
export const canIncrease = (count: number, upperLimit?: number) => Boolean(upperLimit && count < upperLimit);

/** What somebody typed, cut to the limit. Nothing when there is no number in it. */
export function typedCount(text: string, upperLimit?: number) {
  const digits = digitsOnly(text);
  if (!digits) return undefined;
  return Math.min(Number(digits), upperLimit || Number.POSITIVE_INFINITY);
}
