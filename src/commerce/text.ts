import upperFirst from 'lodash/upperFirst';
import type { TextKey, Texts } from '@/i18n';

export const defaultToEmptyString = <T>(value: T) => value || '';

/** Takes the length of a text, which may be missing. @public */
export const stringLengthCheck = (length = 0) => length > 0;

export function removeMultiSpaces(text: string): string;
export function removeMultiSpaces(text?: string): string | undefined;
export function removeMultiSpaces(text?: string) {
  return text?.replace(/\s+/g, ' ').trim();
}

const plainReplacements = [
  [/[‘’]/g, "'"],
  [/[“”]/g, '"'],
  [/[‐-―]/g, '-'],
  [/\p{Cf}/gu, ''],
] as const;

/**
 * Replaces curved quotation marks and long dashes with plain ones, and removes invisible characters. Keyboards insert
 * these characters, but forms refuse them.
 */
export const normaliseTypography = (typed: string) =>
  plainReplacements.reduce((text, [sign, replacement]) => text.replace(sign, replacement), typed);

/** Capitalises each word: "COLOR GROUP" gives "Color Group". Names such as "instockStores" are split into words. */
export const titleCase = (text: string) =>
  text
    .replace(/(\p{Ll})(\p{Lu})/gu, '$1 $2')
    .toLowerCase()
    .replace(/(?<!\S)\p{L}/gu, (letter) => letter.toUpperCase());

/** Formats the text of a link or a button. English capitalises every word, other languages only the first. */
export function capitaliseLabel(texts: Texts, key: TextKey) {
  const text = texts.string(key);
  if (texts.currentLocale().startsWith('en')) return titleCase(text);
  return upperFirst(text === text.toUpperCase() ? text.toLowerCase() : text);
}

/**
 * Removes punctuation from phone numbers such as "+1 (415) 555-1234", because forms refuse it. A text with other
 * characters, such as an extension, stays unchanged, because it would otherwise become another number.
 */
export const stripPhonePunctuation = (phone: string) =>
  /^[\d\s()+.-]+$/.test(phone) ? phone.replace(/[^\d+]/g, '') : phone;

/** Fills "{0}", "{1}" ... in the template. Without a value, a placeholder stays. @public For templates of URLs. */
export function format(template: string, values: readonly unknown[]) {
  const byPlace = new Map(values.map((value, place) => [String(place), value]));
  return template.replace(/\{(\d+)\}/g, (placeholder, place: string) => String(byPlace.get(place) ?? placeholder));
}
