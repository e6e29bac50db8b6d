import type { Texts } from '@/i18n';
import { numbers } from '@/platform/text';

/** What earns ten coins, in the words of every language: "euro", "£1", "1 zł". */
export function earningAmount(tr: Texts, currency = 'EUR') {
  if (currency === 'EUR') return 'euro';
  // A single Czech crown is worth too little.
  const amount = currency === 'CZK' ? 25 : 1;
  // Android throws where the most decimals are fewer than the currency's own, unless the least are named as well.
  return numbers.format(amount, tr.currentLocale(), { currency, minimumFractionDigits: 0, maximumFractionDigits: 0 });
}
