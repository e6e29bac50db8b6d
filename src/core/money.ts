import { numbers } from '@/platform/text';
import { VellsClient } from './client';

/** For these currencies, number formats return the code and a no-break space, but shoppers expect "kr". */
const kronaCodePattern = /(NOK|SEK|DKK)\u00a0/i;

/** Removes the rounding errors of decimal fractions. */
export const roundToCents = (amount: number) => Math.round(amount * 100) / 100;

/**
 * Formats an amount in the shopper's language. Returns an empty text if the amount is missing or the currency is
 * unknown.
 */
export function formatCurrencyValue(amount: number, currency?: string, minimumFractionDigits?: number) {
  // The amount may be missing at run time, because some services leave out unknown amounts.
  if (Number.isNaN(Number(amount))) return '';
  try {
    const text = numbers.format(amount, VellsClient.getInstance().getLanguageCode(true), {
      currency,
      minimumFractionDigits,
    });
    return currency ? text.replace(kronaCodePattern, 'kr') : text;
  } catch {
    return '';
  }
}
