import dayjs from 'dayjs';
import { parseOpeningHours } from '@/commerce/stores/hours';
import type { Day } from '@/platform/text';

export const DistanceUnit = { Mile: 'mile', Kilometer: 'kilometer' } as const;

export type Distance = { value: number; unit: (typeof DistanceUnit)[keyof typeof DistanceUnit] };
export type Address = { address1: string; city: string };
/** `dayOfWeek` is 0 for Sunday. */
export type DayHours = { dayOfWeek: number; open: string; close: string };

export const formatAddress = ({ address1 }: Address) => address1;

export function formatDistance({ value, unit }: Distance, format?: string) {
  const isMile = unit === DistanceUnit.Mile;
  if (format !== 'full') return `${value} ${isMile ? 'mi' : 'km'}`;
  return `${value} ${isMile ? 'mile' : 'kilometer'}${value === 1 ? '' : 's'}`;
}

/** A store that closes at 21:00 counts as open until 21:01. */
function checkIfOpen({ open, close }: DayHours, day: Day, now: Day) {
  const times = parseOpeningHours(`${open}-${close}`, day);
  return times !== null && !now.isBefore(times.opening) && !now.startOf('minute').isAfter(times.closing);
}

/** Returns today's opening hours. After midnight, yesterday's opening hours still apply until they end. */
function findCurrentOpeningHours(now: Day, hours: DayHours[]) {
  const entryOf = (day: Day) => hours.find(({ dayOfWeek }) => dayOfWeek === day.day());
  const evening = now.subtract(1, 'day');
  const late = entryOf(evening);
  if (late && checkIfOpen(late, evening, now)) return { ...late, isOpen: true };
  const today = entryOf(now);
  return today && { ...today, isOpen: checkIfOpen(today, now, now) };
}

export function formatHours(hours: DayHours[], date = new Date(), format?: string) {
  const today = findCurrentOpeningHours(dayjs(date), hours);
  if (!today) return '';
  const { open, close, isOpen } = today;
  if (format === '2') return `Open until ${close}`;
  if (format === '3') return `${isOpen ? 'Open' : 'Closed'} | Closes ${close}`;
  return `Open ${open} to ${close}`;
}
