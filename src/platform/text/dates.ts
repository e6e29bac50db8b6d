import 'dayjs/locale/cs';
import 'dayjs/locale/da';
import 'dayjs/locale/de';
import 'dayjs/locale/es';
import 'dayjs/locale/fr';
import 'dayjs/locale/it';
import 'dayjs/locale/nl';
import 'dayjs/locale/pl';
import 'dayjs/locale/sv';
import dayjs, { type Dayjs } from 'dayjs';
import advancedFormat from 'dayjs/plugin/advancedFormat';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import relativeTime from 'dayjs/plugin/relativeTime';
import utc from 'dayjs/plugin/utc';

dayjs.extend(advancedFormat);
dayjs.extend(customParseFormat);
dayjs.extend(relativeTime);
dayjs.extend(utc);

export type Day = Dayjs;

/** Minutes between UTC and a zone's standard time. */
const standardOffsets = { 'America/Chicago': -360, 'America/Los_Angeles': -480 };
export type Zone = keyof typeof standardOffsets;

/** Returns midnight at the start of the nth Sunday of a month. */
const getNthSunday = (year: number, month: number, nth: number): Day => {
  const first = dayjs.utc(Date.UTC(year, month, 1));
  return first.add(((7 - first.day()) % 7) + 7 * (nth - 1), 'day');
};

/**
 * Returns true during daylight saving time, by the rules of the United States. `winterClock` is in standard time. The
 * rules are in the code, because not all phones know these time zones.
 */
const isDaylightSavingTime = (winterClock: Day): boolean =>
  !winterClock.isBefore(getNthSunday(winterClock.year(), 2, 2).add(2, 'hour')) &&
  winterClock.isBefore(getNthSunday(winterClock.year(), 10, 1).add(1, 'hour'));

/**
 * The format of the day in languages that write it before the month: "5. März", "5 de marzo", "1er mars". English
 * writes it after the month.
 */
const dayFormats: Readonly<Record<string, string>> = {
  cs: 'D.',
  da: 'D.',
  de: 'D.',
  es: 'D [de]',
  fr: 'Do',
  it: 'D',
  nl: 'D',
  pl: 'D',
  sv: 'D',
};

/**
 * The format of numeric dates in languages and regions that do not write "05/03/2027". In Canada, shoppers could not
 * tell whether this date is in March or in May. The special hyphens prevent a line break.
 */
const numericFormats: Readonly<Record<string, string>> = {
  cs: 'DD.MM.YYYY',
  da: 'DD.MM.YYYY',
  de: 'DD.MM.YYYY',
  'en-ca': 'YYYY\u2011MM\u2011DD',
  'fr-ca': 'YYYY\u2011MM\u2011DD',
  nl: 'DD\u2011MM\u2011YYYY',
  pl: 'DD.MM.YYYY',
  sv: 'YYYY\u2011MM\u2011DD',
};

/** The form that Czech months have after a day. The package lacks it. */
const czechMonths = 'ledna února března dubna května června července srpna září října listopadu prosince'.split(' ');

/** Converts an English date pattern to the pattern of another language. */
function toLocalPattern(pattern: string, locale: string, month: number) {
  const language = locale.slice(0, 2);
  const day = dayFormats[language];
  const written = numericFormats[locale] ?? numericFormats[language] ?? (day ? 'DD/MM/YYYY' : '$&');
  const local = pattern.replace(/(?:DD?\/MM?|MM?\/DD?)\/(?:YYYY|YY)/, written);
  if (!day) return local;
  const weekday = ['de', 'es', 'pl'].includes(language) ? '$1, ' : '$1 ';
  return local
    .replace(/(dddd?),? (?=M)/, weekday)
    .replace(/DD? (MMMM?)/, '$1 D')
    .replace(/(MMMM?) D[Do]?(?:,? (YYYY))?/, language === 'es' ? `${day} $1 [de] $2` : `${day} $1 $2`)
    .replace(/ (?:\[de\] )?$/, '')
    .replace(/hh?(:mm)? A/, 'HH:mm')
    .replace(/(?<=D\. )MMMM/, language === 'cs' ? `[${czechMonths[month]}]` : '$&');
}

export const dates = {
  /**
   * Returns the local time, or null if the text does not match the pattern. With `strict`, every character must match
   * and the day must exist.
   */
  parse(text: string, pattern: string, strict = false): Day | null {
    const day = dayjs(text, pattern, strict);
    return day.isValid() ? day : null;
  },

  /** `pattern` is an English date pattern. It is converted to the usual pattern in the language of `locale`. */
  format(day: Day, pattern: string, locale = 'en'): string {
    const code = locale.toLowerCase();
    return day.locale(code.slice(0, 2)).format(toLocalPattern(pattern, code, day.month()));
  },

  /** Returns a numeric date in the format of the phone, such as "3/5/2027" or "5.3.2027". */
  short: (day: Day): string => day.toDate().toLocaleDateString(),

  /** Returns the number of months from `a` to `b`, such as 1.5. */
  monthsBetween: (a: Day, b: Day): number => b.diff(a, 'month', true),

  /** Parses a text that contains the local time in `zone`. */
  fromZone(text: string, pattern: string, zone: Zone): Day | null {
    const clock = dayjs.utc(text, pattern);
    if (!clock.isValid()) return null;
    const summer = isDaylightSavingTime(clock.subtract(1, 'hour'));
    return clock.subtract(standardOffsets[zone] + (summer ? 60 : 0), 'minute').local();
  },

  /** Returns a time as the local time in `zone`. */
  toZone(day: Day, zone: Zone, pattern: string): string {
    const clock = day.utc().add(standardOffsets[zone], 'minute');
    return clock.add(isDaylightSavingTime(clock) ? 1 : 0, 'hour').format(pattern);
  },

  /** Returns true if the phone's own time zone has daylight saving time on that day. */
  isDst(day: Day): boolean {
    const offsets = [day.month(0), day.month(6)].map((month) => month.utcOffset());
    return day.utcOffset() > Math.min(...offsets);
  },

  /**
   * Returns a text such as "3 days ago". A future time counts as now, because the clocks of phone and server may
   * differ. Returns an empty text for an invalid date.
   */
  ago(day: Day, locale = 'en'): string {
    if (!day.isValid()) return '';
    const now = dayjs();
    return (day.isAfter(now) ? now : day).locale(locale.slice(0, 2).toLowerCase()).from(now);
  },
};
