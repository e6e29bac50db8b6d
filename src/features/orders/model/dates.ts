import type { Texts } from '@/i18n';
import { type Day, dates } from '@/platform/text';

const byShops = ['YYYY-MM-DDTHH:mm:ssZ', 'YYYY-MM-DDTHH:mm:ss', 'YYYY-MM-DD'];
const onClock = 'M/DD/YY HH:mm';

/**
 * Shops send a date with its time zone, or in the local time of their shoppers. The order management sends "3/05/24
 * 14:07 PDT". This is Los Angeles time if the text contains "PDT", and Chicago time otherwise.
 */
export function readDate(text = ''): Day | null {
  if (/^\d{4}-/.test(text)) return byShops.map((pattern) => dates.parse(text, pattern)).find(Boolean) ?? null;
  return dates.fromZone(text, onClock, text.includes('PDT') ? 'America/Los_Angeles' : 'America/Chicago');
}

/** Uses the time zone of the phone. A text that is not a date, such as "in a week", is returned unchanged. */
export const formatDate = (text = '', pattern: string, tr: Texts, day = readDate(text)) =>
  day ? dates.format(day, pattern, tr.currentLocale()) : text;

export const formatOrderHistoryDates = (text: string | undefined, pattern: string, tr: Texts) =>
  formatDate(text, pattern, tr).toUpperCase();

/** Reads the day without converting it to another time zone. */
const readPromise = (text = '') =>
  /^\d{4}-/.test(text) ? dates.parse(text.slice(0, 10), 'YYYY-MM-DD') : dates.parse(text, onClock);

/** A promised day is a day at the delivery address, so the time zone of the phone must not change it. */
export const formatPromise = (text: string | undefined, pattern: string, tr: Texts) =>
  formatDate(text, pattern, tr, readPromise(text)).toUpperCase();

export const isPast = (text: string | undefined): boolean => {
  const day = readDate(text);
  return day !== null && day.valueOf() < Date.now();
};
