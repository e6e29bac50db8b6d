import type { Texts } from '@/i18n';
import { type Day, dates } from '@/platform/text';

const withOffset = 'YYYY-MM-DDTHH:mm:ssZ';

/**
 * Shops write a date with its offset. The order management writes "3/05/24 14:07 PDT": what its clocks showed in
 * Chicago or, where it says so, on the west coast.
 */
export function readDate(text = ''): Day | null {
  if (/^\d{4}-/.test(text)) return dates.parse(text, withOffset);
  return dates.fromZone(text, 'M/DD/YY HH:mm', text.includes('PDT') ? 'America/Los_Angeles' : 'America/Chicago');
}

/** In capitals, by the phone's own clock. A text that is no such date, such as "in a week", is shown as it came. */
export function formatOrderHistoryDates(text: string | undefined, pattern: string, tr: Texts): string {
  const day = readDate(text);
  return (day ? dates.format(day, pattern, tr.currentLocale()) : (text ?? '')).toUpperCase();
}

/** What should come today may still come. */
export const isDayOver = (text: string | undefined): boolean => {
  const day = readDate(text);
  return day !== null && day.endOf('day').valueOf() < Date.now();
};

export const isPast = (text: string | undefined): boolean => {
  const day = readDate(text);
  return day !== null && day.valueOf() < Date.now();
};
