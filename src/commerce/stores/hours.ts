import dayjs from 'dayjs';
import { type Texts, trKeys } from '@/i18n';
import { type Day, dates } from '@/platform/text';
import type { OpeningHours } from '@/records/store';

const { FindMyStore, ShippingOptions, StoreDetails } = trKeys;

const weekdays = ['Sun', 'Mon', 'Tue', 'Wed', 'Thur', 'Fri', 'Sat'] as const;
type Told = OpeningHours & { hours: string };
type DayHours = Told & { isOpen: boolean };

/** Some stores write "Thu" or "Thurs". */
const placeOf = (name: string) => weekdays.findIndex((day) => day.slice(0, 3) === name.trim().slice(0, 3));

function covers(daysShort = '', day: number) {
  const [first = -1, last = first] = daysShort.split('-').map(placeOf);
  return first >= 0 && last >= 0 && (day - first + 7) % 7 <= (last - first + 7) % 7;
}

/** Those of one day. What is said of its date counts more than what is said of every week. */
function hoursOn(day: Day, week: OpeningHours[] = []): Told | undefined {
  const found =
    week.find(({ date }) => date === day.format('YYYY-MM-DD')) ??
    week.findLast(({ date, daysShort }) => !date && covers(daysShort, day.day()));
  return found && { ...found, hours: found.hours ?? '', daysShort: weekdays[day.day()] ?? '' };
}

/** "9:30 AM", "9pm" or "21:30". */
const clock = /^(\d{1,2})(?::(\d{2}))?\s*(?:([ap])\.?m)?/i;

function timeOf(text: string, day: Day) {
  const [, hour, minute = 0, half] = clock.exec(text.trim()) ?? [];
  if (!hour) return null;
  const hours = half ? (Number(hour) % 12) + (/p/i.test(half) ? 12 : 0) : Number(hour);
  return day.startOf('day').hour(hours).minute(Number(minute));
}

/** Null where a store is closed. One that closes at 2 AM does so on the next day. */
export function openingTimes(hours: string, day: Day) {
  const [opening, closing] = hours.split('-').map((time) => timeOf(time, day));
  if (!opening || !closing) return null;
  return { opening, closing: closing.isAfter(opening) ? closing : closing.add(1, 'day') };
}

function isOpenAt(now: Day, { hours }: Told, day: Day) {
  const times = openingTimes(hours, day);
  return times !== null && now.isAfter(times.opening) && now.isBefore(times.closing);
}

const isClosed = (hours: string) => hours.trim().toLowerCase() === 'closed';

/** The hours of today by the phone's clock or, past midnight, of an evening that is not over yet. */
export function extractTodayFromWeekOpeningHours(week?: OpeningHours[]): DayHours | undefined {
  const now = dayjs();
  const evening = now.subtract(1, 'day');
  const [late, today] = [hoursOn(evening, week), hoursOn(now, week)];
  if (late && isOpenAt(now, late, evening)) return { ...late, isOpen: true };
  return today && { ...today, isOpen: today.hours ? isOpenAt(now, today, now) : today.isOpen === true };
}

/** Puts what a store says of today among the hours of its week, which may know nothing of a holiday. */
export function withHoursOfToday(given: OpeningHours[] = [], today?: unknown): OpeningHours[] {
  const now = dayjs();
  // Hours of no day help nobody.
  const week = given.filter(({ daysShort }) => daysShort);
  const usual = hoursOn(now, week);
  if (typeof today !== 'string' || today === usual?.hours) return week;
  if (!isClosed(today) && !openingTimes(today, now)) return week;
  return [...week, { daysShort: weekdays[now.day()] ?? '', hours: today, date: now.format('YYYY-MM-DD') }];
}

const isEnglish = (texts: Texts) => /^en/i.test(texts.currentLocale());

/** "10am – 9pm", or "10:00 – 21:00" in other languages than English, which is what stores write. */
export function formatStoreHours(texts: Texts, hours: string) {
  if (isClosed(hours) && !isEnglish(texts)) return texts.string(FindMyStore.CLOSED);
  const range = hours.split('-');
  // Whoever writes it in another way is quoted: he may also close at noon.
  if (range.length !== 2 && !isClosed(hours)) return hours;
  const times = range.map((time) => {
    const at = isEnglish(texts) ? null : timeOf(time, dayjs());
    return at
      ? dates.format(at, 'h:mm A', texts.currentLocale())
      : time.toLowerCase().replace(/\s|:00(?=\s*[ap])/g, '');
  });
  return times.join(' – ');
}

/** "Mon - Fri" */
export function formatOpHoursLabel(texts: Texts, daysShort: string) {
  const days = daysShort.split('-').map((name) => {
    const place = isEnglish(texts) ? -1 : placeOf(name);
    return place < 0 ? name.trim() : dates.format(dayjs().day(place), 'ddd', texts.currentLocale());
  });
  return days.join(' - ');
}

/** Until when the store is open, or when it opens next. */
export function getStoreOpenInfo(texts: Texts, week?: OpeningHours[], withDay = false) {
  const now = dayjs();
  const today = extractTodayFromWeekOpeningHours(week);
  if (today?.isOpen) {
    const closing = today.hours && formatStoreHours(texts, today.hours).split(' – ').at(-1);
    return closing ? texts.string(StoreDetails.STORE_STATUS_OPEN_UNTIL, { hours: closing }) : '';
  }

  for (const days of [0, 1, 2, 3, 4, 5, 6, 7]) {
    const day = now.add(days, 'day');
    const { hours = '', daysShort = '' } = hoursOn(day, week) ?? {};
    const opening = openingTimes(hours, day)?.opening;
    if (!hours || isClosed(hours) || (days === 0 && !opening?.isAfter(now))) continue;
    const [hour = ''] = formatStoreHours(texts, hours).split(' – ');
    // Whoever reads an hour alone comes when his clock shows it next, be it on a holiday.
    const namesDay = withDay || opening?.isAfter(now.add(1, 'day'));
    return texts.string(StoreDetails.STORE_STATUS_OPENS, {
      hours: namesDay ? `${hour} ${formatOpHoursLabel(texts, daysShort)}` : hour,
    });
  }
  return '';
}

/** Until when an order is ready today. The threshold is the time that the store needs, in hours. */
export function getOrderByStoreHours(texts: Texts, week?: OpeningHours[], threshold = 2) {
  const now = dayjs();
  const today = extractTodayFromWeekOpeningHours(week);
  const closing = today?.isOpen ? openingTimes(today.hours, now)?.closing : undefined;
  const last = closing?.subtract(threshold, 'hour');
  if (!last || !now.isBefore(last)) return texts.string(ShippingOptions.PICKUP_NEXT_BUSINESS_DAY);
  const todayEndHours = dates.format(last, last.minute() === 0 ? 'h A' : 'h:mm A', texts.currentLocale());
  return texts.string(ShippingOptions.PICKUP_TODAY, { todayEndHours });
}
