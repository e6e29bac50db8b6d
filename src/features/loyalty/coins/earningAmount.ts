import type { Texts } from '@/i18n';
import { numbers } from '@/platform/text';

/** What earns ten coins, in the words of every language: "euro", "£1", "1 zł". */
export function earningAmount(tr: Texts, currency = 'EUR') {
  if (currency === 'EUR') return 'euro';
  // A single Czech crown is worth too little.
  return numbers.format(currency === 'CZK' ? 25 : 1, tr.currentLocale(), { currency, maximumFractionDigits: 0 });
}
