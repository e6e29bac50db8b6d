export type NumberFormat = Pick<
  Intl.NumberFormatOptions,
  'currency' | 'currencyDisplay' | 'minimumFractionDigits' | 'maximumFractionDigits'
>;

export const numbers = {
  /** Formats a number or an amount for the language. Throws if the code of the language or the currency is invalid. */
  format: (n: number, locale: string, format: NumberFormat = {}): string =>
    new Intl.NumberFormat(locale, { ...format, style: format.currency ? 'currency' : 'decimal' }).format(n),
};
