import type { Texts } from '@/i18n';
import { type Day, dates } from '@/platform/text';

const shopDateFormats = ['YYYY-MM-DDTHH:mm:ssZ', 'YYYY-MM-DDTHH:mm:ss', 'YYYY-MM-DD'];
const orderManagementDateFormat = 'M/DD/YY HH:mm';

/**
 * Shops send dates with a time zone, or in the local time of their shoppers. The order management sends dates such as
 * "3/05/24 14:07 PDT". This is Los Angeles time if the text contains "PDT", and Chicago time otherwise.
 */
export function parseOrderDate(text = ''): Day | null {
  if (/^\d{4}-/.test(text)) return shopDateFormats.map((pattern) => dates.parse(text, pattern)).find(Boolean) ?? null;
  return dates.fromZone(
    text,
    orderManagementDateFormat,
    text.includes('PDT') ? 'America/Los_Angeles' : 'America/Chicago',
  );
}

/**
 * Formats a date in the time zone of the phone. A text that is not a date, such as "in a week", is returned unchanged.
 */
export const formatDate = (text = '', pattern: string, tr: Texts, day = parseOrderDate(text)) =>
  day ? dates.format(day, pattern, tr.currentLocale()) : text;

export const formatOrderHistoryDates = (text: string | undefined, pattern: string, tr: Texts) =>
  formatDate(text, pattern, tr).toUpperCase();

/** Parses the day without converting it to another time zone. */
const parsePromisedDate = (text = '') =>
  /^\d{4}-/.test(text) ? dates.parse(text.slice(0, 10), 'YYYY-MM-DD') : dates.parse(text, orderManagementDateFormat);

/** A promised day is a day at the delivery address, so the time zone of the phone must not change it. */
export const formatPromisedDate = (text: string | undefined, pattern: string, tr: Texts) =>
  formatDate(text, pattern, tr, parsePromisedDate(text)).toUpperCase();

export const isPast = (text: string | undefined): boolean => {
  const day = parseOrderDate(text);
  return day !== null && day.valueOf() < Date.now();
};
