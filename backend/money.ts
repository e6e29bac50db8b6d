import type { Money } from '../src/records/money.ts';
import { type CountryCode, countries } from './countries.ts';

const numberFormats = new Map<string, Intl.NumberFormat>();

/**
 * The locale in which amounts are written. The app requests English texts in the Czech Republic, but amounts there keep
 * the Czech format.
 */
function localeOf(country: CountryCode, language: string | undefined) {
  const { locale } = countries[country];
  if (!language || country === 'CZ') return locale;
  if (language === 'en') return locale.startsWith('en') ? locale : 'en';
  return `${language}-${country}`;
}

/** Writes whole amounts without decimals, for use in texts: "28 €". */
export const formatWholeAmount = (amount: number, country: CountryCode, language?: string): string =>
  moneyRecord(amount * 100, country, language).formattedValue.replace(/[.,]00(?!\d)/, '');

/** `amount` is in the currency's smallest unit, for example 1999. The app gets 19.99. */
export function moneyRecord(amount: number, country: CountryCode, language?: string): Money {
  const { currency } = countries[country];
  const locale = localeOf(country, language);
  const key = `${locale} ${currency}`;
  let format = numberFormats.get(key);
  if (!format) {
    format = new Intl.NumberFormat(locale, { style: 'currency', currency });
    numberFormats.set(key, format);
  }
  // The shop writes "kr" for Norwegian, Swedish and Danish crowns, also in English texts.
  const formattedValue = format.format(amount / 100).replace(/(NOK|SEK|DKK)\u00a0/, 'kr');
  return { value: amount / 100, currencyIso: currency, formattedValue };
}
