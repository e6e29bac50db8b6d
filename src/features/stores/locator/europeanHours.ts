import { trKeys } from '@/i18n';
import type { EuropeanStore, OpeningHours } from '@/records/store';

const { MON, TUE, WED, THU, FRI, SAT, SUN, MON_FRI } = trKeys.LocationDetails;

const weekDays = [
  ['Monday', MON],
  ['Tuesday', TUE],
  ['Wednesday', WED],
  ['Thursday', THU],
  ['Friday', FRI],
  ['Saturday', SAT],
  ['Sunday', SUN],
] as const;

type Weekday = (typeof weekDays)[number][0];
/**
 * Returns undefined for "0", which the store service sends for missing values. Any other text is returned unchanged.
 */
export const toOptionalText = (text?: string) => (text && text !== '0' ? text : undefined);

const getHoursOn = (store: EuropeanStore, day: Weekday) => toOptionalText(store[`StoreOpeningHoursOf${day}`]);

/** Converts the opening hours of a European store to the format of the other editions. */
export const toWeekOpeningHours = (store: EuropeanStore): OpeningHours[] =>
  weekDays.flatMap(([day]) => {
    const hours = getHoursOn(store, day);
    return hours ? { daysShort: day.slice(0, 3), hours } : [];
  });

/**
 * Returns the opening hours as the store's page lists them. Monday to Friday share one line if the store has the same
 * hours on all five days, but not if it is closed on them.
 */
export function getOpeningSchedule(store: EuropeanStore) {
  const lines = weekDays.map(([day, label]) => ({ label, hours: getHoursOn(store, day) ?? '' }));
  const [monday, ...others] = lines.slice(0, 5);
  const isAlike = monday && monday.hours !== 'Closed' && others.every(({ hours }) => hours === monday.hours);
  return isAlike ? [{ label: MON_FRI, hours: monday.hours }, ...lines.slice(5)] : lines;
}
