import upperFirst from 'lodash/upperFirst';
import type { TextKey, Texts } from '@/i18n';

export const defaultToEmptyString = <T>(value: T) => value || '';

/** @public */
export const stringLengthCheck = (length = 0) => length > 0;

export function removeMultiSpaces(text: string): string;
export function removeMultiSpaces(text?: string): string | undefined;
export function removeMultiSpaces(text?: string) {
  return text?.replace(/\s+/g, ' ').trim();
}

const plainSigns = [
  [/[‘’]/g, "'"],
  [/[“”]/g, '"'],
  [/[‐-―]/g, '-'],
  [/\p{Cf}/gu, ''],
] as const;

/** Keyboards put in curved quotation marks, long dashes and signs that nobody sees, and forms refuse them. */
export const normaliseTypography = (typed: string) =>
  plainSigns.reduce((text, [sign, written]) => text.replace(sign, written), typed);

/** "In-stock Stores", from whatever capitals the words came in; names like "instockStores" fall into their words. */
export const titleCase = (text: string) =>
  text
    .replace(/(\p{Ll})(\p{Lu})/gu, '$1 $2')
    .toLowerCase()
    .replace(/(?<!\S)\p{L}/gu, (letter) => letter.toUpperCase());

/** A short text on a link or a button: English begins each word with a capital, other languages only the first. */
export function asLabel(texts: Texts, key: TextKey) {
  const text = texts.string(key);
  if (texts.currentLocale().startsWith('en')) return titleCase(text);
  return upperFirst(text === text.toUpperCase() ? text.toLowerCase() : text);
}

/**
 * Phones fill in "+1 (415) 555-1234", which forms refuse only for its signs. What holds anything else, such as an extension,
 * would be another number without it.
 */
export const stripPhonePunctuation = (phone: string) =>
  /^[\d\s()+.-]+$/.test(phone) ? phone.replace(/[^\d+]/g, '') : phone;

/** Puts the values into the places "{0}", "{1}" ... of the template; a place without a value stays. */
export function format(template: string, values: readonly unknown[]) {
  const byPlace = new Map(values.map((value, place) => [String(place), value]));
  return template.replace(/\{(\d+)\}/g, (hole, place: string) => String(byPlace.get(place) ?? hole));
}
