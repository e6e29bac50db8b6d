import dayjs from 'dayjs';
import { type Texts, trKeys } from '@/i18n';
import { type Day, dates } from '@/platform/text';
import type { OpeningHours } from '@/records/store';

const { FindMyStore, ShippingOptions, StoreDetails } = trKeys;

const weekdays = ['Sun', 'Mon', 'Tue', 'Wed', 'Thur', 'Fri', 'Sat'] as const;
/** Compares only the first three letters, because some stores write "Thu" or "Thurs". */
const getWeekdayIndex = (name: string) => weekdays.findIndex((day) => day.slice(0, 3) === name.trim().slice(0, 3));

function includesDay(daysShort = '', day: number) {
  const [first = -1, last = first] = daysShort.split('-').map(getWeekdayIndex);
  return first >= 0 && last >= 0 && (day - first + 7) % 7 <= (last - first + 7) % 7;
}

function getHoursOfDay(day: Day, week: OpeningHours[] = []) {
  const openingHours = week.findLast(({ daysShort }) => includesDay(daysShort, day.day()));
  return openingHours && { ...openingHours, hours: openingHours.hours ?? '', daysShort: weekdays[day.day()] ?? '' };
}

/** Matches times such as "9:30 AM", "9pm" and "21:30". */
const timePattern = /^(\d{1,2})(?::(\d{2}))?\s*(?:([ap])\.?m)?/i;

function parseTime(text: string, day: Day) {
  const [, hour, minute = 0, half] = timePattern.exec(text.trim()) ?? [];
  if (!hour) return null;
  const hours = half ? (Number(hour) % 12) + (/p/i.test(half) ? 12 : 0) : Number(hour);
  return day.startOf('day').hour(hours).minute(Number(minute));
}

/**
 * Returns the opening and the closing time, or null if the store is closed. A closing time that is not later than the
 * opening time, for example 12 AM, belongs to the next day.
 */
export function parseOpeningHours(hours: string, day: Day) {
  const [opening, closing] = hours.split('-').map((time) => parseTime(time, day));
  if (!opening || !closing) return null;
  return { opening, closing: closing.isAfter(opening) ? closing : closing.add(1, 'day') };
}

const isClosed = (hours: string) => hours.trim().toLowerCase() === 'closed';

/** Returns today's opening hours, and whether the store is open now according to the phone's clock. */
export function extractTodayFromWeekOpeningHours(week?: OpeningHours[]) {
  const now = dayjs();
  const today = getHoursOfDay(now, week);
  if (!today) return undefined;
  const times = parseOpeningHours(today.hours, now);
  const isNow = times !== null && now.isAfter(times.opening) && now.isBefore(times.closing);
  return { ...today, isOpen: today.hours ? isNow : today.isOpen === true };
}

const isEnglish = (texts: Texts) => /^en/i.test(texts.currentLocale());

/** Returns "10am – 9pm" in English, and "10:00 – 21:00" in other languages. Stores write their hours in English. */
export function formatStoreHours(texts: Texts, hours: string) {
  if (isClosed(hours) && !isEnglish(texts)) return texts.string(FindMyStore.CLOSED);
  const range = hours.split('-');
  // Hours in another format are returned unchanged, for example those of a store with a lunch break.
  if (range.length !== 2 && !isClosed(hours)) return hours;
  const times = range.map((time) => {
    const at = isEnglish(texts) ? null : parseTime(time, dayjs());
    return at
      ? dates.format(at, 'h:mm A', texts.currentLocale())
      : time.toLowerCase().replace(/\s|:00(?=\s*[ap])/g, '');
  });
  return times.join(' – ');
}

/**
 * Formats and translates the days of opening hours: "Mon-Fri" gives "Mon - Fri" in English, and "lun. - ven." in
 * French.
 */
export function formatOpHoursLabel(texts: Texts, daysShort: string) {
  const days = daysShort.split('-').map((name) => {
    const place = isEnglish(texts) ? -1 : getWeekdayIndex(name);
    return place < 0 ? name.trim() : dates.format(dayjs().day(place), 'ddd', texts.currentLocale());
  });
  return days.join(' - ');
}

/** Returns a text that says until when the store is open, or when it opens next. */
export function getStoreOpenInfo(texts: Texts, week?: OpeningHours[], withDay = false) {
  const now = dayjs();
  const today = extractTodayFromWeekOpeningHours(week);
  if (today?.isOpen) {
    const closing = today.hours && formatStoreHours(texts, today.hours).split(' – ').at(-1);
    return closing ? texts.string(StoreDetails.STORE_STATUS_OPEN_UNTIL, { hours: closing }) : '';
  }

  for (const days of [0, 1, 2, 3, 4, 5, 6, 7]) {
    const day = now.add(days, 'day');
    const { hours = '', daysShort = '' } = getHoursOfDay(day, week) ?? {};
    const opening = parseOpeningHours(hours, day)?.opening;
    if (!hours || isClosed(hours) || (days === 0 && !opening?.isAfter(now))) continue;
    const [hour = ''] = formatStoreHours(texts, hours).split(' – ');
    return texts.string(StoreDetails.STORE_STATUS_OPENS, {
      hours: withDay ? `${hour} ${formatOpHoursLabel(texts, daysShort)}` : hour,
    });
  }
  return '';
}

/**
 * Returns a text that says until when the shopper can order for a pick-up today. `threshold` is the number of hours
 * that the store needs to prepare an order.
 */
export function getOrderByStoreHours(texts: Texts, week?: OpeningHours[], threshold = 2) {
  const now = dayjs();
  const today = extractTodayFromWeekOpeningHours(week);
  const closing = today?.isOpen ? parseOpeningHours(today.hours, now)?.closing : undefined;
  const last = closing?.subtract(threshold, 'hour');
  if (!last) return texts.string(ShippingOptions.PICKUP_NEXT_BUSINESS_DAY);
  const todayEndHours = dates.format(last, last.minute() === 0 ? 'h A' : 'h:mm A', texts.currentLocale());
  return texts.string(ShippingOptions.PICKUP_TODAY, { todayEndHours });
}
