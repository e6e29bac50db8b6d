import { numbers } from '@/platform/text';
import { VellsClient } from './client';

/** People of these countries write "kr"; number formats know only the code, followed by a no-break space. */
const writtenKr = /(NOK|SEK|DKK)\u00a0/i;

/** Sums of decimal fractions are off by a trace. */
export const roundToCents = (amount: number) => Math.round(amount * 100) / 100;

/** An amount as the person writes it; nothing where there is none, or no such currency. */
export function formatCurrencyValue(amount: number, currency?: string, minimumFractionDigits?: number) {
  // Services leave out what they don't know.
  if (Number.isNaN(Number(amount))) return '';
  try {
    const text = numbers.format(amount, VellsClient.getInstance().getLanguageCode(true), {
      currency,
      minimumFractionDigits,
    });
    return currency ? text.replace(writtenKr, 'kr') : text;
  } catch {
    return '';
  }
}
