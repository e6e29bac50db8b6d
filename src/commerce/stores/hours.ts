import dayjs from 'dayjs';
import { type Texts, trKeys } from '@/i18n';
import { dates } from '@/platform/text';
import type { OpeningHours } from '@/records/store';

const { ShippingOptions, StoreDetails } = trKeys;

const weekdays = ['Sun', 'Mon', 'Tue', 'Wed', 'Thur', 'Fri', 'Sat'] as const;
type Weekday = (typeof weekdays)[number];
type DayHours = OpeningHours & { daysShort: Weekday; isOpen: boolean };

/** Some stores write "Thu" or "Thurs". */
const placeOf = (name: string) => weekdays.findIndex((day) => day.slice(0, 3) === name.trim().slice(0, 3));

/** Times of today, by the phone's own clock; null where a store is closed. */
function openingTimes(hours: string) {
  const parts = hours.split('-');
  const [opening, closing] = [parts[0], parts.at(-1)].map((time = '') => dates.parse(time.trim(), 'h:mm A'));
  return { opening, closing };
}

function isOpenNow(hours: string) {
  const { opening, closing } = openingTimes(hours);
  return Boolean(opening && closing && dayjs().isAfter(opening) && dayjs().isBefore(closing));
}

const isClosed = (hours: string) => hours.trim().toLowerCase() === 'closed';

/** The week beginning with today; days that nobody told are left out. */
function scheduleFromToday(week: OpeningHours[] = []) {
  const today = dayjs().day();
  const schedule = new Map<number, DayHours>();
  for (const { daysShort, hours, isOpen = false } of week) {
    const [first = -1, last = first] = daysShort.split('-').map(placeOf);
    if (first < 0 || last < 0) continue;
    for (let count = 0; count <= (last - first + 7) % 7; count += 1) {
      const place = (first + count) % 7;
      const open = place === today && (hours ? isOpenNow(hours) : isOpen);
      schedule.set(place, { daysShort: weekdays[place] as Weekday, hours, isOpen: open });
    }
  }
  const days = weekdays.map((_, ahead) => schedule.get((today + ahead) % 7));
  return { today: days[0], later: days.slice(1).filter((day) => day !== undefined) };
}

export const extractTodayFromWeekOpeningHours = (week?: OpeningHours[]) => scheduleFromToday(week).today;

/** "10am – 9pm" */
export const formatStoreHours = (hours: string) =>
  hours
    .split('-')
    .map((time) => time.toLowerCase().replace(/\s|:00/g, ''))
    .join(' – ');

/** "Mon - Fri" */
export const formatOpHoursLabel = (daysShort: string) =>
  daysShort
    .split('-')
    .map((day) => day.trim())
    .join(' - ');

/** Until when the store is open, or when it opens next. */
export function getStoreOpenInfo(texts: Texts, week?: OpeningHours[], withDay = false) {
  const { today, later } = scheduleFromToday(week);
  const opens = ({ hours, daysShort }: DayHours) => {
    const [opening = ''] = formatStoreHours(hours).split(' – ');
    return texts.string(StoreDetails.STORE_STATUS_OPENS, { hours: withDay ? `${opening} ${daysShort}` : opening });
  };
  if (today?.isOpen) {
    const closing = today.hours && formatStoreHours(today.hours).split(' – ').at(-1);
    return closing ? texts.string(StoreDetails.STORE_STATUS_OPEN_UNTIL, { hours: closing }) : '';
  }

  const isYetToOpen = today?.hours && dayjs().isBefore(openingTimes(today.hours).opening);
  const next = isYetToOpen ? today : [...later, today].find((day) => day?.hours && !isClosed(day.hours));
  return next ? opens(next) : '';
}

/** Until when an order is ready today. The threshold is the time that the store needs, in hours. */
export function getOrderByStoreHours(texts: Texts, week?: OpeningHours[], threshold = 2) {
  const today = extractTodayFromWeekOpeningHours(week);
  const closing = today?.isOpen ? openingTimes(today.hours).closing : undefined;
  if (!closing) return texts.string(ShippingOptions.PICKUP_NEXT_BUSINESS_DAY);
  const last = closing.subtract(threshold, 'hour');
  const todayEndHours = dates.format(last, last.minute() === 0 ? 'h A' : 'h:mm A');
  return texts.string(ShippingOptions.PICKUP_TODAY, { todayEndHours });
}
