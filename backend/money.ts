import type { Money } from '../src/records/money.ts';
import { type CountryCode, countries } from './countries.ts';

const formats = new Map<CountryCode, Intl.NumberFormat>();

/** Without decimals, for whole amounts in a text: "28 €". */
export const roundMoney = (amount: number, country: CountryCode): string =>
  money(amount * 100, country).formattedValue.replace(/[.,]00(?!\d)/, '');

/** Takes the currency's smallest unit: amounts are whole numbers until they leave. */
export function money(amount: number, country: CountryCode): Money {
  const { currency, locale } = countries[country];
  let format = formats.get(country);
  if (!format) {
    format = new Intl.NumberFormat(locale, { style: 'currency', currency });
    formats.set(country, format);
  }
  return { value: amount / 100, currencyIso: currency, formattedValue: format.format(amount / 100) };
}
