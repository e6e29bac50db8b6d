import type { Texts } from '@/i18n';
import { type Day, dates } from '@/platform/text';

const byShops = ['YYYY-MM-DDTHH:mm:ssZ', 'YYYY-MM-DDTHH:mm:ss', 'YYYY-MM-DD'];
const onClock = 'M/DD/YY HH:mm';

/**
 * Shops write a date with its offset, or by the clock of their shoppers. The order management writes
 * "3/05/24 14:07 PDT": what its clocks showed in Chicago or, where it says so, on the west coast.
 */
export function readDate(text = ''): Day | null {
  if (/^\d{4}-/.test(text)) return byShops.map((pattern) => dates.parse(text, pattern)).find(Boolean) ?? null;
  return dates.fromZone(text, onClock, text.includes('PDT') ? 'America/Los_Angeles' : 'America/Chicago');
}

/** By the phone's own clock. A text that is no such date, such as "in a week", is shown as it came. */
export const formatDate = (text = '', pattern: string, tr: Texts, day = readDate(text)) =>
  day ? dates.format(day, pattern, tr.currentLocale()) : text;

export const formatOrderHistoryDates = (text: string | undefined, pattern: string, tr: Texts) =>
  formatDate(text, pattern, tr).toUpperCase();

/** The day as it is written. */
const readPromise = (text = '') =>
  /^\d{4}-/.test(text) ? dates.parse(text.slice(0, 10), 'YYYY-MM-DD') : dates.parse(text, onClock);

/** A promised day is one of the place where the parcel arrives: the phone's zone must not move it. */
export const formatPromise = (text: string | undefined, pattern: string, tr: Texts) =>
  formatDate(text, pattern, tr, readPromise(text)).toUpperCase();

export const isPast = (text: string | undefined): boolean => {
  const day = readDate(text);
  return day !== null && day.valueOf() < Date.now();
};
