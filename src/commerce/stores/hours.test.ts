import dayjs from 'dayjs';
import { tr } from '@/i18n';
import { dates } from '@/platform/text';
import type { OpeningHours, Store } from '@/records/store';
import { storeTime } from './clock';
import { extractTodayFromWeekOpeningHours, getOrderByStoreHours, getStoreOpenInfo } from './hours';
import { convertCartObjectToStoreDetails, datedStore } from './records';

afterEach(() => jest.useRealTimers());
const at = (time: string) => jest.useFakeTimers({ now: new Date(time) });

const always = [{ daysShort: 'Mon-Sun', hours: '10:00 AM - 8:00 PM' }];

test.each([
  // Noon in New York, on a summer and on a winter day.
  ['2027-07-01T16:00:00Z', 'US-NY', -74, '12:00'],
  ['2027-01-14T17:00:00Z', 'US-NY', -74, '12:00'],
  ['2027-07-01T16:00:00Z', 'US-CA', -122, '09:00'],
  ['2027-07-01T16:00:00Z', 'TX', -97.7, '11:00'],
  ['2027-07-01T16:00:00Z', 'US-TX', -106.4, '10:00'],
  ['2027-07-01T16:00:00Z', 'US-AZ', -112, '09:00'],
  ['2027-01-14T17:00:00Z', 'US-AZ', -112, '10:00'],
  ['2027-07-01T16:00:00Z', 'CA-NL', -52.7, '13:30'],
])('at %s the clock of a store in %s (%d) shows %s', (time, state, longitude, shown) => {
  at(time);
  expect(dates.format(storeTime({ state, longitude }), 'HH:mm')).toBe(shown);
});

test('elsewhere a store has the time of the phone', () => {
  at('2027-07-01T16:00:00Z');
  for (const store of [undefined, { state: '' }, { state: 'IN-GA' }, { state: 'DE-BE' }])
    expect(storeTime(store).valueOf()).toBe(Date.now());
});

test('a store three hours behind opens by its own clock', () => {
  at('2027-07-01T16:30:00Z');
  const open = (state: string) => extractTodayFromWeekOpeningHours(always, storeTime({ state }))?.isOpen;
  expect([open('US-NY'), open('US-CA')]).toEqual([true, false]);
  expect(getOrderByStoreHours(tr, always, 2, storeTime({ state: 'US-NY' }))).toContain('before 6 PM');
});

test('a store that is still open, but not for long enough, promises nothing for today', () => {
  const promised = (time: string) => getOrderByStoreHours(tr, always, 2, dayjs(time));
  expect(promised('2027-07-01T17:59:00')).toContain('today');
  expect(promised('2027-07-01T18:00:00')).toContain('next business day');
});

// 5 March 2027 is a Friday.
const nights = [
  { daysShort: 'Thur-Fri', hours: '6:00 PM - 2:00 AM' },
  { daysShort: 'Sat', hours: '11:00 AM - 5:00 PM' },
  { daysShort: 'Sun-Wed', hours: 'Closed' },
];
test.each([
  ['2027-03-05T17:00:00', 'Opens 6pm'],
  ['2027-03-05T23:00:00', 'Until 2am'],
  ['2027-03-06T01:59:00', 'Until 2am'],
  ['2027-03-06T02:00:00', 'Opens 11am'],
  ['2027-03-06T12:00:00', 'Until 5pm'],
  ['2027-03-07T01:00:00', 'Opens 6pm Thur'],
])('at %s a store with late evenings says: %s', (time, info) => {
  at(time);
  expect(getStoreOpenInfo(tr, nights)).toBe(info);
});

test('a store that only says whether it is open is believed', () => {
  const open = (isOpen: boolean) => extractTodayFromWeekOpeningHours([{ daysShort: 'Mon-Sun', isOpen }])?.isOpen;
  expect([open(true), open(false)]).toEqual([true, false]);
  expect(getStoreOpenInfo(tr, [{ daysShort: 'Mon-Sun', isOpen: true }])).toBe('');
});

const record = (todayOpeningHours?: string) =>
  ({
    storeId: '1',
    name: '1',
    address: { region: { isocode: 'US-NY' } },
    weekOpeningHours: always,
    todayOpeningHours,
  }) as Store;
const store = (todayOpeningHours?: string) => datedStore(record(todayOpeningHours));

test('a bag is not promised for today by a store that has a holiday', () => {
  at('2027-12-24T15:30:00Z');
  const bag = [{ deliveryMode: { code: 'pickup' }, deliveryPointOfService: record('Closed') }];
  const week = convertCartObjectToStoreDetails(bag)?.weekOpeningHours;
  expect(getOrderByStoreHours(tr, week, 2, storeTime({ state: 'US-NY' }))).toBe(
    'Your pickup will be ready by next business day',
  );
});

test('hours that name no day leave the others readable', () => {
  at('2027-12-24T18:00:00Z');
  const broken = { hours: '1:00 AM - 2:00 AM' } as OpeningHours;
  expect(extractTodayFromWeekOpeningHours([broken, ...always, broken])?.hours).toBe(always[0]?.hours);
});

test.each([
  ['Closed', 'Opens 10am', 'Until 8pm'],
  ['10:00 AM - 3:00 PM', 'Until 3pm', 'Until 8pm'],
  ['10:00 AM - 8:00 PM', 'Until 8pm', 'Until 8pm'],
  ['see the door', 'Until 8pm', 'Until 8pm'],
  [undefined, 'Until 8pm', 'Until 8pm'],
])('a holiday with the hours "%s" counts on its day alone', (told, info, dayAfter) => {
  at('2027-12-24T18:00:00Z');
  const { weekOpeningHours } = store(told);
  const now = storeTime({ state: 'US-NY' });
  expect(getStoreOpenInfo(tr, weekOpeningHours, false, now)).toBe(info);
  expect(getStoreOpenInfo(tr, weekOpeningHours, false, now.add(1, 'day'))).toBe(dayAfter);
});

test('a holiday is not taken for the day on which the store opens', () => {
  at('2027-12-24T12:00:00Z');
  const { weekOpeningHours } = store('Closed');
  expect(getStoreOpenInfo(tr, weekOpeningHours, false, storeTime({ state: 'US-NY' }))).toBe('Opens 10am Sat');
});
