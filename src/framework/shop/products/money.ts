import type { Price, Texts } from '@/i18n';

export type Money = Price;

type Comparable = { greaterThan(other: unknown): boolean };

/** An exact amount: it keeps the digits it was written with. */
export type Decimal = Comparable & { toString(): string };

export const decimal = (digits: string): Decimal => ({
  toString: () => digits,
  greaterThan: (other) => Number(digits) > Number(String(other)),
});

const isComparable = (value: unknown): value is Comparable =>
  typeof value === 'object' && value !== null && 'greaterThan' in value;

/** Amounts that cannot be compared count as not higher. */
export const isHigher = (money: Money, than: Money) => isComparable(money.value) && money.value.greaterThan(than.value);

/** Nothing for an amount that cannot be written, rather than a wrong one. */
export function formatMoney(texts: Texts, money?: Money) {
  if (!money || Number.isNaN(Number(String(money.value)))) return '';
  try {
    return texts.currency(money);
  } catch (error) {
    console.error(error);
    return '';
  }
}
