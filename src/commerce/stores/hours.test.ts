import { tr } from '@/i18n';
import type { OpeningHours, Store } from '@/records/store';
import { extractTodayFromWeekOpeningHours, getOrderByStoreHours, getStoreOpenInfo } from './hours';
import { convertCartObjectToStoreDetails, datedStore } from './records';

afterEach(() => jest.useRealTimers());
const at = (time: string) => jest.useFakeTimers({ now: new Date(time) });

const always = [{ daysShort: 'Mon-Sun', hours: '10:00 AM - 8:00 PM' }];

test('a store that is still open, but not for long enough, promises nothing for today', () => {
  const promised = (time: string) => {
    at(time);
    return getOrderByStoreHours(tr, always);
  };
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
    weekOpeningHours: always,
    todayOpeningHours,
  }) as Store;
const store = (todayOpeningHours?: string) => datedStore(record(todayOpeningHours));

test('a bag is not promised for today by a store that has a holiday', () => {
  at('2027-12-24T10:30:00');
  const bag = [{ deliveryMode: { code: 'pickup' }, deliveryPointOfService: record('Closed') }];
  const week = convertCartObjectToStoreDetails(bag)?.weekOpeningHours;
  expect(getOrderByStoreHours(tr, week)).toBe('Your pickup will be ready by next business day');
});

test('hours that name no day leave the others readable', () => {
  at('2027-12-24T13:00:00');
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
  at('2027-12-24T13:00:00');
  const { weekOpeningHours } = store(told);
  expect(getStoreOpenInfo(tr, weekOpeningHours)).toBe(info);
  at('2027-12-25T13:00:00');
  expect(getStoreOpenInfo(tr, weekOpeningHours)).toBe(dayAfter);
});

test('a holiday is not taken for the day on which the store opens', () => {
  at('2027-12-24T07:00:00');
  const { weekOpeningHours } = store('Closed');
  expect(getStoreOpenInfo(tr, weekOpeningHours)).toBe('Opens 10am Sat');
});
