import { tr } from '@/i18n';
import { stage } from '@/platform/stage';
import { makePhoneCallToStore, navigateToLocation } from './externalApps';
import {
  extractTodayFromWeekOpeningHours,
  formatOpHoursLabel,
  formatStoreHours,
  getOrderByStoreHours,
  getStoreOpenInfo,
} from './hours';
import {
  formatMeasuredDistance,
  formatStoreAddress,
  formatStoreDistance,
  formatStorePhone,
  removeCountryCode,
} from './labels';
import { checkForRecommendedStore, getPickUpLocationByProximity, getStoreDistanceFromCurrentLocation } from './nearby';

beforeEach(() => stage.reset());
afterEach(() => jest.useRealTimers());

const setTime = (time: string) => jest.useFakeTimers({ now: new Date(time) });
const week = [
  { daysShort: 'Mon-Fri', hours: '10:00 AM - 9:00 PM' },
  { daysShort: 'Sat', hours: 'Closed' },
  { daysShort: 'Sun', hours: '11:00 AM - 6:30 PM' },
];
const pickupTomorrow = 'Your pickup will be ready by next business day';
const createPickupMessage = (hour: string) => `For Pickup today, order before ${hour}`;

// 3 March 2027 is a Wednesday.
test.each([
  ['2027-03-03T12:00:00', 'Until 9pm', 'Until 9pm', createPickupMessage('7 PM')],
  ['2027-03-03T09:00:00', 'Opens 10am', 'Opens 10am Wed', pickupTomorrow],
  ['2027-03-03T10:00:00', 'Opens 10am', 'Opens 10am Thur', pickupTomorrow],
  ['2027-03-03T21:00:00', 'Opens 10am', 'Opens 10am Thur', pickupTomorrow],
  ['2027-03-05T22:00:00', 'Opens 11am', 'Opens 11am Sun', pickupTomorrow],
  ['2027-03-06T12:00:00', 'Opens 11am', 'Opens 11am Sun', pickupTomorrow],
  ['2027-03-07T12:00:00', 'Until 6:30pm', 'Until 6:30pm', createPickupMessage('4:30 PM')],
])('at %s the store’s status is: %s', (time, info, infoWithDay, pickup) => {
  setTime(time);
  expect(getStoreOpenInfo(tr, week)).toBe(info);
  expect(getStoreOpenInfo(tr, week, true)).toBe(infoWithDay);
  expect(getOrderByStoreHours(tr, week)).toBe(pickup);
});

test.each([
  ['2027-03-05T23:59:00', 'Until 12am'],
  ['2027-03-06T00:01:00', 'Opens 6pm'],
])('at %s the status of a store that closes at midnight is: %s', (time, info) => {
  setTime(time);
  expect(getStoreOpenInfo(tr, [{ daysShort: 'Mon-Sun', hours: '6:00 PM - 12:00 AM' }])).toBe(info);
});

test('shows no status if the hours are missing or the store is closed, and understands other spellings of the days', () => {
  setTime('2027-03-06T12:00:00');
  expect(getStoreOpenInfo(tr)).toBe('');
  expect(getStoreOpenInfo(tr, [{ daysShort: 'Sat', hours: 'CLOSED' }])).toBe('');
  expect(getStoreOpenInfo(tr, [{ daysShort: 'Sat', hours: '1:00 PM - 6:00 PM' }])).toBe('Opens 1pm');
  expect(getOrderByStoreHours(tr, [{ daysShort: 'Fri - Sun', hours: '9:00 AM - 9:00 PM' }], 1.5)).toBe(
    createPickupMessage('7:30 PM'),
  );
  expect(extractTodayFromWeekOpeningHours([{ daysShort: 'Sat', hours: '', isOpen: true }])?.isOpen).toBe(true);
  expect(getStoreOpenInfo(tr, [{ daysShort: 'Thurs', hours: '9:00 AM - 9:00 PM' }], true)).toBe('Opens 9am Thur');
});

test.each(['en', 'fr-FR'])('shows the hours of parcel shops, which may have a lunch break (%s)', (locale) => {
  tr.setLocale(locale);
  expect(formatStoreHours(tr, '09:00-18:00')).toBe('09:00 – 18:00');
  for (const hours of ['09:00-12:00 14:00-18:00', '9:00 – 18:00']) expect(formatStoreHours(tr, hours)).toBe(hours);
  tr.setLocale('en');
});

test('formats opening hours in another language', () => {
  setTime('2027-03-06T22:00:00');
  tr.setLocale('fr-CA');
  expect(getStoreOpenInfo(tr, week, true)).toBe('Ouvre à 11:00 dim.');
  expect(['9:30 AM - 9:00 PM', 'Closed'].map((hours) => formatStoreHours(tr, hours))).toEqual([
    '09:30 – 21:00',
    'Fermé',
  ]);
  expect(formatOpHoursLabel(tr, 'Mon-Thurs')).toBe('lun. - jeu.');
  tr.setLocale('en');
});

const store = { addLine1: '1 Main St', addLine2: 'Suite 2', city: 'Austin', state: 'US-TX', postcode: '78701' };

test('formats addresses, phone numbers and distances', () => {
  expect(formatStoreAddress(store)).toBe('1 Main St Suite 2\nAustin, TX 78701');
  expect(formatStorePhone('415.555.1234')).toBe('(415) 555-1234');
  expect(['Austin, US-TX', 'Austin, TX', undefined].map((text) => removeCountryCode(text))).toEqual([
    'Austin, TX',
    'Austin, TX',
    undefined,
  ]);
  expect([3, '3', Number.NaN].map((distance) => formatStoreDistance(tr, distance))).toEqual(['3.00 mi', '', '']);
  expect(formatMeasuredDistance(tr, 10)).toBe('6.21 mi');
});

test('other apps get the complete address and phone number of a store', () => {
  const opened = () => stage.calls('links', 'open').map(({ args }) => args[0]);
  navigateToLocation({ ...store, addLine2: '#2 & 3' });
  navigateToLocation();
  makePhoneCallToStore('555');
  stage.emit('device', 'change', { os: 'android' });
  makePhoneCallToStore('555');
  expect(opened()).toEqual([
    'maps:?daddr=1%20Main%20St%20%232%20%26%203%0AAustin%2C%20TX%2078701',
    'telprompt:555',
    'tel:555',
  ]);
});

const position = { latitude: 30, longitude: -97 };
const allowLocation = () => {
  stage.scriptAnswer('geofencing', 'permission', 'GRANTED_FOREGROUND');
  stage.scriptAnswer('position', 'get', { coords: position });
};

test('only calculates distances if the app has permission to use the location', async () => {
  const places = [{ latitude: 30.1, longitude: -97 }, { latitude: 31, longitude: -97 }, {}];
  stage.scriptAnswer('geofencing', 'permission', 'DENIED');
  expect(await getStoreDistanceFromCurrentLocation(30.1, -97)).toBe('');
  expect(await getPickUpLocationByProximity(places, 50)).toBeUndefined();
  allowLocation();
  expect(Number(await getStoreDistanceFromCurrentLocation(30.1, -97))).toBeCloseTo(11.12);
  expect(await getStoreDistanceFromCurrentLocation()).toBe('');
  expect(await getPickUpLocationByProximity(places, 50)).toEqual(places.slice(0, 1));
});

test('recommends a store near the shopper, or near the member’s home if no store is known yet', async () => {
  const nearestStore = { storeId: '1' };
  const search = jest.fn().mockResolvedValue({ storeStockData: [nearestStore, { storeId: '2' }] });
  const addresses = [{ line1: '1 First St' }, { line1: '2 Home St', defaultAddress: true }];
  const expectedSearch = { radius: 50, upc: '0', pc13: '0' };
  stage.scriptAnswer('geofencing', 'permission', 'DENIED');
  expect(await checkForRecommendedStore(addresses, nearestStore, 50, search)).toEqual({});
  expect(await checkForRecommendedStore([], {}, 50, search)).toEqual({});
  expect(search).not.toHaveBeenCalled();
  expect(await checkForRecommendedStore(addresses, {}, 50, search)).toBe(nearestStore);
  expect(search).toHaveBeenLastCalledWith({ ...expectedSearch, query: '2 Home St' });
  allowLocation();
  expect(await checkForRecommendedStore(addresses, nearestStore, 50, search)).toBe(nearestStore);
  expect(search).toHaveBeenLastCalledWith({ ...expectedSearch, latLong: position });
});

test.each(['9:30 AM - 9:00 PM', '9:30am-9pm', '9:30 - 21:00'])('understands opening hours such as "%s"', (hours) => {
  const isOpenAt = (time: string) => {
    setTime(`2027-03-05T${time}:00`);
    return extractTodayFromWeekOpeningHours([{ daysShort: 'Fri', hours }])?.isOpen;
  };
  expect(['09:29', '09:31', '20:59', '21:01'].map(isOpenAt)).toEqual([false, true, true, false]);
});
