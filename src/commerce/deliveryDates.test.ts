import dayjs from 'dayjs';
import { fillRuntime, runtime } from '@/core/runtime';
import { tr } from '@/i18n';
import { dates } from '@/platform/text';
import type { BaseStore } from '@/records/baseStore';
import { findTimeRemainingMessage, getEstimatedDeliveryDate } from './deliveryDates';
import type { ReservedItem } from './reservations';

const state = runtime.getState();
const setBaseStore = (data: Partial<BaseStore>) => fillRuntime({ getState: () => ({ ...state, baseStore: { data } }) });

beforeEach(() => setBaseStore({ defaultDeliveryMode: { code: 'standard', omsShipCode: '' } }));
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
  tr.setLocale('en');
});

const standardMode = { code: 'standard', estimatedDeliveryDate: '2027-03-05', description: 'In two days' };
const createReservation = (...allocationDetails: ReservedItem['allocationDetails']) => ({
  reservationItems: [{ id: '1', isAllocated: true, shipVia: '', allocationDetails }],
});
const dateFormat = 'dddd, MMMM Do';

test.each([
  [
    'the latest promised date',
    standardMode,
    ['03/08/27 12:00 +0000', '03/10/27 12:00 +0000', ''],
    'Wednesday, March 10th',
  ],
  ['a promised date without a time zone', standardMode, ['03/08/27 12:00'], 'Monday, March 8th'],
  ['a late hour in a western time zone', standardMode, ['03/08/27 23:00 -0700'], 'Monday, March 8th'],
  ['an early hour in an eastern time zone', standardMode, ['03/08/27 01:00 +0900'], 'Monday, March 8th'],
  ['another delivery mode', { ...standardMode, code: 'express' }, ['03/08/27 12:00 +0000'], 'Friday, March 5th'],
  ['no promised date', standardMode, [''], 'Friday, March 5th'],
  ['no date at all', { code: 'standard', description: 'In two days' }, [], ''],
  ['no delivery mode', undefined, ['03/08/27 12:00 +0000'], ''],
])('estimates the day of delivery: %s', (_, mode, days, expected) => {
  const details = days.map((committedDeliveryDate) => ({ allocationType: 'SHIPPING', committedDeliveryDate }));
  const pickup = { allocationType: 'PICKUP', committedDeliveryDate: '03/20/27 12:00 +0000' };
  expect(getEstimatedDeliveryDate(tr, dateFormat, mode, createReservation(...details, pickup))).toBe(expected);
});

test('formats the delivery date in the app’s language', () => {
  tr.setLocale('fr-CA');
  expect(getEstimatedDeliveryDate(tr, dateFormat, standardMode)).toBe('vendredi 5 mars');
});

test('a pick-up point without a delivery date shows its description', () => {
  const mode = { description: 'In two days' };
  expect(getEstimatedDeliveryDate(tr, dateFormat, mode, undefined, true)).toBe('');
  setBaseStore({ features: [{ feature: 'app_clickncollect', enabled: true }] });
  expect(getEstimatedDeliveryDate(tr, dateFormat, mode, undefined, true)).toBe('In two days');
  expect(getEstimatedDeliveryDate(tr, dateFormat, mode)).toBe('');
});

const createTimeMessage = (amounts: string) => `If order placed in the next ${amounts}`;

// 4 March 2027 is a Thursday. From Friday's cutoff until the end of Sunday, the message has no remaining time.
test.each([
  ['2027-03-04T14:30:20', createTimeMessage('0 hour and 30 minutes')],
  ['2027-03-04T13:59:00', createTimeMessage('1 hour and 1 minute')],
  ['2027-03-04T15:30:00', createTimeMessage('23 hours and 30 minutes')],
  ['2027-03-04T15:00:00', createTimeMessage('24 hours and 0 minute')],
  ['2027-03-05T14:00:00', createTimeMessage('1 hour and 0 minute')],
  ['2027-03-05T15:00:01', 'If order placed today'],
  ['2027-03-06T10:00:00', 'If order placed today'],
  ['2027-03-07T10:00:00', 'If order placed today'],
])('at %s, with a cutoff at 15:00, the message is: %s', (now, message) => {
  jest.spyOn(dates, 'isDst').mockReturnValue(false);
  jest.useFakeTimers({ now: new Date(now) });
  const cutoff = dayjs('2027-03-01T15:00:00').format('YYYY-MM-DDTHH:mm:ssZ');
  expect(findTimeRemainingMessage(tr, 'Soon', true, cutoff)).toBe(message);
});

test('during daylight saving time, the cutoff is an hour later', () => {
  jest.spyOn(dates, 'isDst').mockReturnValue(true);
  jest.useFakeTimers({ now: new Date('2027-07-01T14:00:00') });
  const cutoff = dayjs('2027-07-01T15:00:00').format('YYYY-MM-DDTHH:mm:ssZ');
  expect(findTimeRemainingMessage(tr, 'Soon', true, cutoff)).toBe(createTimeMessage('2 hours and 0 minute'));
});

test.each([
  [false, '2027-03-01T15:00:00+0000'],
  [true, undefined],
  [true, 'at three'],
])('without a valid cutoff time (%s, %s), returns the usual message', (hasCutoff, time) => {
  expect(findTimeRemainingMessage(tr, 'Soon', hasCutoff, time)).toBe('Soon');
});
