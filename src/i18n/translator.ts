import { numbers } from '@/platform/text';
import { findText, type Plural, type Table, type TextKey } from './keys';

export type TextOptions = { readonly locale?: string; readonly [parameter: string]: string | number | undefined };

/** An amount of money: an exact decimal, or a plain number. */
type Amount = number | { toString(): string };

export type Price = { readonly value: Amount; readonly currencyCode: string };

type NumberOptions = { readonly minimumFractionDigits?: number; readonly maximumFractionDigits?: number };

export type Texts = {
  string(key: TextKey, options?: TextOptions): string;
  number(value: number, options?: NumberOptions): string;
  /** Always shows this number of decimal places, even if they are zeros. */
  decimal(value: number, places: number): string;
  /** True if the count needs the singular. In French, this includes zero. */
  isOne(count: number): boolean;
  /** Throws if the currency code does not exist. */
  currency(price: Price): string;
  currency(amount: Amount, currencyCode: string): string;
  /** Adds a colon to a label. French has a non-breaking space before it. */
  withColon(label: string): string;
  currentLocale(): string;
};

/**
 * Functions that load the tables, by language code in lower case. A table is loaded when one of its texts is first
 * needed.
 */
export type Tables = ReadonlyMap<string, () => Table>;

type LocaleListener = (locale: string) => void;

const fillPlaceholders = (text: string, parameters: TextOptions) =>
  text.replace(/\{\{(\w+)\}\}/g, (placeholder, name: string) => String(parameters[name] ?? placeholder));

function choosePluralForm({ zero, one, other }: Plural, count: TextOptions[string]) {
  if (count === 0) return zero;
  return count === 1 ? one : other;
}

const isPrice = (value: Price | Amount): value is Price => typeof value === 'object' && 'currencyCode' in value;

/**
 * Creates a text lookup. `settings` returns values for placeholders that any text may contain, such as the addresses of
 * the websites.
 */
export function createTranslator(settings: () => TextOptions) {
  let locale = 'en';
  const sources: (() => Tables)[] = [];
  const listeners = new Set<LocaleListener>();
  const loaded = new Map<() => Table, Table>();

  function find(key: TextKey, code: string) {
    for (const tables of sources) {
      const load = tables().get(code);
      if (!load) continue;
      const table = loaded.get(load) ?? load();
      loaded.set(load, table);
      const text = findText(table, key);
      if (text !== undefined) return text;
    }
    return undefined;
  }

  const textsIn = (displayed: () => string): Texts => ({
    string(key, options = {}) {
      const code = (options.locale ?? displayed()).toLowerCase();
      const entry = find(key, code) ?? find(key, code.replace(/[-_].*/, '')) ?? find(key, 'en') ?? '';
      const text = typeof entry === 'string' ? entry : choosePluralForm(entry, options.count);
      // The settings are filled in first, because their values may contain placeholders for `options`. Placeholders
      // inside the values of `options` stay as they are.
      return text.includes('{{') ? fillPlaceholders(fillPlaceholders(text, settings()), options) : text;
    },
    number: (value, options) => numbers.format(value, displayed(), options),
    decimal: (value, places) =>
      numbers.format(value, displayed(), { minimumFractionDigits: places, maximumFractionDigits: places }),
    isOne: (count) => count === 1 || (count === 0 && /^fr/i.test(displayed())),
    currency(price: Price | Amount, code?: string) {
      const { value, currencyCode } = isPrice(price) ? price : { value: price, currencyCode: code };
      return numbers.format(Number(String(value)), displayed(), { currency: currencyCode });
    },
    withColon: (label) => `${label}${/^fr/i.test(displayed()) ? '\u00a0' : ''}:`,
    currentLocale: displayed,
  });
  let current = textsIn(() => 'en');

  return {
    ...textsIn(() => locale),
    /** Returns the texts of a fixed language, no matter which language the app uses. */
    in: (code: string) => textsIn(() => code),
    /**
     * The texts of the current language. Each change of language creates a new object, so that React notices the
     * change.
     */
    current: () => current,
    setLocale(code: string) {
      locale = code;
      current = textsIn(() => code);
      for (const listener of [...listeners]) listener(code);
    },
    addLocaleListener(listener: LocaleListener) {
      listeners.add(listener);
    },
    removeLocaleListener(listener: LocaleListener) {
      listeners.delete(listener);
    },
    /** Tables that are added later take priority. Earlier tables of the same language fill in missing texts. */
    addTranslations(tables: () => Tables) {
      sources.unshift(tables);
    },
  };
}
