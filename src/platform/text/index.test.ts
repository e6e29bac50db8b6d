import dayjs from 'dayjs';
import { countries, dates, numbers, versions, type Zone } from '@/platform/text';

test.each([
  ['2027-03-05', 'YYYY-MM-DD', '2027-03-05 00:00'],
  ['03/05/27 14:07 +0000', 'MM/DD/YY HH:mm Z', dayjs('2027-03-05T14:07:00Z').format('YYYY-MM-DD HH:mm')],
  ['2027-03-05T09:30:00+02:00', 'YYYY-MM-DDTHH:mm:ssZ', dayjs('2027-03-05T07:30:00Z').format('YYYY-MM-DD HH:mm')],
])('parses %s with the pattern %s', (text, pattern, local) => {
  expect(dates.parse(text, pattern)?.format('YYYY-MM-DD HH:mm')).toBe(local);
});

test('with strict parsing, the day must exist and every character must match', () => {
  const parseStrictly = (text: string) => dates.parse(text, 'DD/MM/YYYY', true)?.format('YYYY-MM-DD') ?? null;
  expect(parseStrictly('29/02/2000')).toBe('2000-02-29');
  expect(parseStrictly('31/02/2000')).toBeNull();
  expect(parseStrictly('1/2/2000')).toBeNull();
  expect(dates.parse('soon', 'YYYY-MM-DD')).toBeNull();
});

test.each([
  ['en', 'Friday, March 5th', 'March 5, 2027', 'Mar 5'],
  ['en-CA', 'Friday, March 5th', 'March 5, 2027', 'Mar 5'],
  ['cs', 'pátek 5. března', '5. března 2027', '5. bře'],
  ['da', 'fredag 5. marts', '5. marts 2027', '5. mar.'],
  ['de-AT', 'Freitag, 5. März', '5. März 2027', '5. März'],
  ['es', 'viernes, 5 de marzo', '5 de marzo de 2027', '5 de mar'],
  ['fr-CA', 'vendredi 5 mars', '5 mars 2027', '5 mars'],
  ['it', 'venerdì 5 marzo', '5 marzo 2027', '5 mar'],
  ['nl', 'vrijdag 5 maart', '5 maart 2027', '5 mrt'],
  ['pl', 'piątek, 5 marca', '5 marca 2027', '5 mar'],
  ['sv', 'fredag 5 mars', '5 mars 2027', '5 mar'],
])('writes dates in the format of the locale "%s"', (locale, ...written) => {
  const patterns = ['dddd, MMMM Do', 'MMMM D, YYYY', 'MMM D'];
  expect(patterns.map((pattern) => dates.format(dayjs('2027-03-05'), pattern, locale))).toEqual(written);
});

test.each([
  ['en-GB', '05/03/2027', '3/5/27'],
  ['de', '05.03.2027', '05.03.2027'],
  ['fr-FR', '05/03/2027', '05/03/2027'],
  ['en-CA', '2027\u201103\u201105', '2027\u201103\u201105'],
  ['nl', '05\u201103\u20112027', '05\u201103\u20112027'],
])('writes numeric dates in the format of the locale "%s"', (locale, ...written) => {
  const patterns = ['DD/MM/YYYY', 'M/D/YY'];
  expect(patterns.map((pattern) => dates.format(dayjs('2027-03-05'), pattern, locale))).toEqual(written);
});

test.each([
  ['MMMM DD', '5. März'],
  ['D MMMM YYYY, HH:mm', '5. März 2027, 14:07'],
])('the pattern "%s" gives "%s" in German', (pattern, written) => {
  expect(dates.format(dayjs('2027-03-05T14:07'), pattern, 'de')).toBe(written);
});

test('Czech months without a day keep their basic form, and French writes the first of a month as "1er"', () => {
  expect(dates.format(dayjs('2027-03-01'), 'MMMM YYYY', 'cs')).toBe('březen 2027');
  expect(dates.format(dayjs('2027-03-01'), 'dddd, MMMM Do', 'fr')).toBe('lundi 1er mars');
});

test.each([
  ['2009-03-15', '2025-03-15', 192],
  ['2009-03-16', '2025-03-15', 191],
  ['2025-04-01', '2025-03-15', 0],
  ['2025-05-01', '2025-03-15', -1],
])('from %s to %s there are %i whole months', (a, b, months) => {
  expect(Math.trunc(dates.monthsBetween(dayjs(a), dayjs(b))) + 0).toBe(months);
});

// In 2025, daylight saving time in the United States lasts from 9 March to 2 November.
test.each<[Zone, string, string]>([
  ['America/Los_Angeles', '1/15/25 12:00', '2025-01-15T20:00:00Z'],
  ['America/Los_Angeles', '7/15/25 12:00', '2025-07-15T19:00:00Z'],
  ['America/Chicago', '3/9/25 01:59', '2025-03-09T07:59:00Z'],
  ['America/Chicago', '3/9/25 03:00', '2025-03-09T08:00:00Z'],
  ['America/Chicago', '11/2/25 00:59', '2025-11-02T05:59:00Z'],
  ['America/Chicago', '11/2/25 02:00', '2025-11-02T08:00:00Z'],
  ['America/Los_Angeles', '12/31/25 23:30', '2026-01-01T07:30:00Z'],
])('in %s the clock shows %s at %s', (zone, clock, instant) => {
  expect(dates.fromZone(`${clock} PDT`, 'M/D/YY HH:mm', zone)?.toISOString()).toBe(dayjs(instant).toISOString());
  expect(dates.toZone(dayjs(instant), zone, 'M/D/YY HH:mm')).toBe(clock);
});

test('both time zones are the same as in Node, in every hour of a year', () => {
  const zones: Zone[] = ['America/Los_Angeles', 'America/Chicago'];
  for (const timeZone of zones) {
    const clock = new Intl.DateTimeFormat('en-US', { timeZone, dateStyle: 'short', timeStyle: 'medium' });
    for (let hour = 0; hour < 366 * 24; hour += 1) {
      const instant = new Date(Date.UTC(2028, 0, 1, hour));
      const expected = clock.format(instant).replace(/\s/g, ' ');
      expect(dates.toZone(dayjs(instant), timeZone, 'M/D/YY, h:mm:ss A')).toBe(expected);
    }
  }
});

test.each([
  ['Berlin', (month: number) => (month > 2 && month < 10 ? -120 : -60), '2027-07-15', '2027-12-15'],
  ['Sydney', (month: number) => (month > 3 && month < 10 ? -600 : -660), '2027-12-15', '2027-07-15'],
  ['Phoenix', () => 420, undefined, '2027-07-15'],
])('recognises daylight saving time in %s', (_place, offsetIn, summer, winter) => {
  const offset = jest.spyOn(Date.prototype, 'getTimezoneOffset').mockImplementation(function (this: Date) {
    return offsetIn(this.getMonth());
  });
  if (summer) expect(dates.isDst(dayjs(summer))).toBe(true);
  expect(dates.isDst(dayjs(winter))).toBe(false);
  offset.mockRestore();
});

test('writes how long ago something was', () => {
  expect(dates.ago(dayjs().subtract(3, 'day'))).toBe('3 days ago');
  expect(dates.ago(dayjs().subtract(5, 'second'))).toBe('a few seconds ago');
  expect(dates.ago(dayjs('soon'))).toBe('');
});

test.each([
  [1234.5, 'en-US', { currency: 'USD' }, '$1,234.50'],
  [1234.5, 'de-DE', { currency: 'EUR' }, '1.234,50 €'],
  [60, 'en-US', { currency: 'USD', minimumFractionDigits: 0, maximumFractionDigits: 0 }, '$60'],
  [1234567, 'en-IN', {}, '12,34,567'],
])('writes the number %d in the format of the locale "%s"', (n, locale, format, written) => {
  expect(numbers.format(n, locale, format).replace(/\s/g, ' ')).toBe(written);
});

test('an invalid currency or language throws', () => {
  expect(() => numbers.format(1, 'en-US', { currency: 'dollars' })).toThrow(RangeError);
  expect(() => numbers.format(1, '?')).toThrow(RangeError);
});

test('finds countries by their two-letter codes', () => {
  expect(countries.name('DE')).toBe('Germany');
  expect(countries.name('XX')).toBeUndefined();
});

test('compares versions and throws on an invalid one', () => {
  expect(versions.lt('6.9.9', '6.10.1')).toBe(true);
  expect(versions.gte('6.10.1', '6.10.1')).toBe(true);
  expect(versions.coerce('6.10')?.version).toBe('6.10.0');
  expect(versions.valid('6.10')).toBeNull();
  expect(() => versions.lt('newest', '1.0.0')).toThrow();
});
