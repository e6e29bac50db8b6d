import type { Money } from '../src/records/money.ts';
import { type CountryCode, countries } from './countries.ts';

const formats = new Map<string, Intl.NumberFormat>();

/** How whoever asks writes amounts. For Czechs the app asks in English, so everybody there gets the Czech way. */
function localeOf(country: CountryCode, language: string | undefined) {
  const { locale } = countries[country];
  if (!language || country === 'CZ') return locale;
  if (language === 'en') return locale.startsWith('en') ? locale : 'en';
  return `${language}-${country}`;
}

/** Without decimals, for whole amounts in a text: "28 €". */
export const roundMoney = (amount: number, country: CountryCode, language?: string): string =>
  money(amount * 100, country, language).formattedValue.replace(/[.,]00(?!\d)/, '');

/** Takes the currency's smallest unit: amounts are whole numbers until they leave. */
export function money(amount: number, country: CountryCode, language?: string): Money {
  const { currency } = countries[country];
  const locale = localeOf(country, language);
  const key = `${locale} ${currency}`;
  let format = formats.get(key);
  if (!format) {
    format = new Intl.NumberFormat(locale, { style: 'currency', currency });
    formats.set(key, format);
  }
  // Scandinavians write "kr" in English, too.
  const formattedValue = format.format(amount / 100).replace(/(NOK|SEK|DKK)\u00a0/, 'kr');
  return { value: amount / 100, currencyIso: currency, formattedValue };
}
