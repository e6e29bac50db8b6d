import { isMerak } from '@/env';

type Format = { format?: string; isCreditCard?: boolean };

/**
 * Returns the sizes of the digit groups of a card number, except the last group, which gets all remaining digits.
 * Returns `undefined` for numbers of unknown cards, which stay as typed.
 */
function getDigitGroupSizes(number: string) {
  if (isMerak && number.startsWith('35')) return [4, 4, 4];
  if (number.startsWith('3')) return [4, 6];
  return /^[2456]/.test(number) ? [4, 4, 4] : undefined;
}

function groupDigits(text: string) {
  const digits = text.replace(/[\s-]/g, '');
  const groups = getDigitGroupSizes(digits);
  if (!groups) return text;
  let rest = digits;
  const parts = groups.map((length) => {
    const part = rest.slice(0, length);
    rest = rest.slice(length);
    return part;
  });
  return [...parts, rest].filter(Boolean).join(' ');
}

const isSeparator = (sign: string) => /[^a-z0-9]/i.test(sign);
const countSeparators = (text: string) => [...text].filter(isSeparator).length;

/** Adds the missing separators to a date, such as the "/" in "mm/yy". */
function addMissingSeparators(text: string, mask: string) {
  const expected = countSeparators(mask);
  return [...mask].reduce(
    (result, sign, at) =>
      isSeparator(sign) && at < result.length && result[at] !== sign && countSeparators(result) !== expected
        ? result.slice(0, at) + sign + result.slice(at)
        : result,
    text,
  );
}

/**
 * Accepts dates as people write them: "5/" becomes "05/", and "01/2028" becomes "01/28" if the format has a two-digit
 * year.
 */
function formatDateInput(text: string, mask: string) {
  const typed = text
    .replace(/\s/g, '')
    .replace(/[^a-z0-9]/gi, '/')
    .replace(/(^|\/)([1-9]\/)$/, (_end, before, day) => `${before}0${day}`);
  const date = addMissingSeparators(typed, mask);
  const isWhole = date.length > mask.length && mask.endsWith('/yy');
  return (isWhole ? date.replace(/\/20(?=\d)/, '/') : date).slice(0, mask.length);
}

/**
 * Invisible characters in copied text: phones put them around numbers from the contacts, and web pages put them between
 * words. Characters that join letters or emojis are not included.
 */
const invisibleCharacters = /[\u00ad\u200b\u200e\u200f\u202a-\u202e\u2060-\u2069\ufeff]/g;
/** Non-breaking hyphens and spaces, which look like normal ones. */
const nonBreakingHyphens = /[\u2010\u2011]/g;
const nonBreakingSpaces = /[\u00a0\u202f]/g;

/** Formats a typed, pasted or filled-in text for the input and the form. */
export function formatInput(rawText: string, { format, isCreditCard }: Format) {
  const text = rawText
    .replace(invisibleCharacters, '')
    .replace(nonBreakingHyphens, '-')
    .replace(nonBreakingSpaces, ' ');
  if (isCreditCard) return groupDigits(text);
  return format ? formatDateInput(text, format) : text;
}

export function getMaxLength(text: string, { format, isCreditCard, maxLength }: Format & { maxLength?: number }) {
  if (isCreditCard && text) return getDigitGroupSizes(text)?.length === 2 ? 17 : 19;
  // Dates have no limit, because a whole date may be pasted over another date or after it. `formatInput` shortens the
  // text afterwards.
  return format ? undefined : maxLength;
}
