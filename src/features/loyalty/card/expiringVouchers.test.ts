import dayjs from 'dayjs';
import { getNextExpiry, hasNewVouchers } from './expiringVouchers';

const ending = (days: number, StatusVoucher = 'Active', time = '11:59:00 PM') => ({
  StatusVoucher,
  ExpirationDateVoucher: `${dayjs().add(days, 'day').format('MM/DD/YYYY')} ${time}`,
});
const day = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD');

test.each([
  [
    'counts all vouchers that expire on the first day',
    [ending(20), ending(5), ending(5, 'Active', '08:00:00 AM')],
    2,
    5,
  ],
  ['vouchers that expire today still count', [ending(0, 'Active', '12:01:00 AM'), ending(1)], 1, 0],
  ['used and expired vouchers do not count', [ending(3, 'Used'), ending(-1), ending(9)], 1, 9],
])('%s', (_what, vouchers, count, days) => {
  const first = getNextExpiry(vouchers);
  expect([first?.count, first?.day.format('YYYY-MM-DD')]).toEqual([count, day(days)]);
});

test('without valid vouchers nothing expires, and vouchers are new only if the member has seen others before', () => {
  expect(getNextExpiry([ending(-1)])).toBeUndefined();
  const [old, fresh] = [ending(1), ending(2)];
  expect([hasNewVouchers([fresh], []), hasNewVouchers([old], [old]), hasNewVouchers([old, fresh], [old])]).toEqual([
    false,
    false,
    true,
  ]);
});
