export type NumberFormat = { currency?: string; minimumFractionDigits?: number; maximumFractionDigits?: number };

export const numbers = {
  /** Throws when the language or the currency has no valid code. */
  format: (n: number, locale: string, format: NumberFormat = {}): string =>
    new Intl.NumberFormat(locale, { ...format, style: format.currency ? 'currency' : 'decimal' }).format(n),
};
