import dayjs from 'dayjs';
import { getNextExpiry, hasNewVouchers } from './expiringVouchers';

const today = dayjs('2027-03-30T12:00:00');
beforeAll(() => jest.useFakeTimers({ now: today.toDate() }));

const createVoucher = (days: number, StatusVoucher = 'Active', time = '11:59:00 PM') => ({
  StatusVoucher,
  ExpirationDateVoucher: `${today.add(days, 'day').format('MM/DD/YYYY')} ${time}`,
});
const formatDayFromToday = (days: number) => today.add(days, 'day').format('YYYY-MM-DD');

test.each([
  [
    'counts all vouchers that expire on the first day',
    [createVoucher(20), createVoucher(5), createVoucher(5, 'Active', '08:00:00 AM')],
    2,
    5,
  ],
  ['vouchers that expire today still count', [createVoucher(0, 'Active', '12:01:00 AM'), createVoucher(1)], 1, 0],
  ['used and expired vouchers do not count', [createVoucher(3, 'Used'), createVoucher(-1), createVoucher(9)], 1, 9],
])('expiring vouchers: %s', (_what, vouchers, count, days) => {
  const first = getNextExpiry(vouchers);
  expect([first?.count, first?.day.format('YYYY-MM-DD')]).toEqual([count, formatDayFromToday(days)]);
});

test('without valid vouchers, there is no next expiry date; vouchers count as new only if the member has seen other ones before', () => {
  expect(getNextExpiry([createVoucher(-1)])).toBeUndefined();
  const [old, fresh] = [createVoucher(1), createVoucher(2)];
  expect([hasNewVouchers([fresh], []), hasNewVouchers([old], [old]), hasNewVouchers([old, fresh], [old])]).toEqual([
    false,
    false,
    true,
  ]);
});
