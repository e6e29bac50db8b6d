import type { Price, Texts } from '@/i18n';

export type Money = Price;

type Comparable = { greaterThan(other: unknown): boolean };

/** An amount of money whose `toString` returns exactly the digits that it was created from. */
export type Decimal = Comparable & { toString(): string };

export const decimal = (digits: string): Decimal => ({
  toString: () => digits,
  greaterThan: (other) => Number(digits) > Number(String(other)),
});

const isComparable = (value: unknown): value is Comparable =>
  typeof value === 'object' && value !== null && 'greaterThan' in value;

/** Returns true if `money` is more than `than`. Returns false if the two amounts cannot be compared. */
export const isHigher = (money: Money, than: Money) => isComparable(money.value) && money.value.greaterThan(than.value);

/**
 * Returns the amount as a text, such as "$45.00". If it cannot be formatted, returns an empty string, so that no wrong
 * price is shown.
 */
export function formatMoney(texts: Texts, money?: Money) {
  if (!money || Number.isNaN(Number(String(money.value)))) return '';
  try {
    return texts.currency(money);
  } catch (error) {
    console.error(error);
    return '';
  }
}
