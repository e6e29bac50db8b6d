import { isMerak } from '@/env';

type Format = { format?: string; isCreditCard?: boolean };

/** How many digits stand together on cards that begin like this one. Others are shown as they are typed. */
function groupsOf(number: string) {
  if (isMerak && number.startsWith('35')) return [4, 4, 4];
  if (number.startsWith('3')) return [4, 6];
  return /^[2456]/.test(number) ? [4, 4, 4] : undefined;
}

function groupDigits(text: string) {
  const digits = text.replace(/[\s-]/g, '');
  const groups = groupsOf(digits);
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
const separators = (text: string) => [...text].filter(isSeparator).length;

/** Puts the signs between the parts of a date, as in "mm/yy", where they are missing. */
function putSeparators(text: string, mask: string) {
  const expected = separators(mask);
  return [...mask].reduce(
    (shown, sign, at) =>
      isSeparator(sign) && at < shown.length && shown[at] !== sign && separators(shown) !== expected
        ? shown.slice(0, at) + sign + shown.slice(at)
        : shown,
    text,
  );
}

/** As people write dates: "5/" is the fifth, and "01/2028" is "01/28" where two digits tell the year. */
function arrangeDate(text: string, mask: string) {
  const typed = text
    .replace(/\s/g, '')
    .replace(/[^a-z0-9]/gi, '/')
    .replace(/(^|\/)([1-9]\/)$/, (_end, before, day) => `${before}0${day}`);
  const date = putSeparators(typed, mask);
  const isWhole = date.length > mask.length && mask.endsWith('/yy');
  return (isWhole ? date.replace(/\/20(?=\d)/, '/') : date).slice(0, mask.length);
}

/**
 * Signs that nobody sees: phones put them around a number that is copied from their contacts, and web pages between words.
 * What joins letters and emojis stays.
 */
const unseen = /[\u00ad\u200b\u200e\u200f\u202a-\u202e\u2060-\u2069\ufeff]/g;
/** They look like any other, and keep a number or a postal code on one line. */
const otherHyphens = /[\u2010\u2011]/g;
const otherBlanks = /[\u00a0\u202f]/g;

/** What an input shows, and keeps, of a text that was typed, pasted or filled in. */
export function arrange(copied: string, { format, isCreditCard }: Format) {
  const text = copied.replace(unseen, '').replace(otherHyphens, '-').replace(otherBlanks, ' ');
  if (isCreditCard) return groupDigits(text);
  return format ? arrangeDate(text, format) : text;
}

export function lengthLimit(text: string, { format, isCreditCard, maxLength }: Format & { maxLength?: number }) {
  if (isCreditCard && text) return groupsOf(text)?.length === 2 ? 17 : 19;
  // A date has to arrive whole before it can be shortened, also where it takes the place of another one.
  return format ? undefined : maxLength;
}
