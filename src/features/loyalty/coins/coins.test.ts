import { formatPoints, getTransactionTitle, groupByDay, isExpired, sortAndGroupByDay } from './coinHistory';
import { getAmountForTenCoins } from './getAmountForTenCoins';
import { getNextVoucher, getProgressSteps, getVoucherStages } from './stages';

beforeAll(() => jest.useFakeTimers({ now: new Date('2027-03-05T23:59:00') }));

const createVoucher = (pointsValue: number, monetaryValue: number, endDate = '2099-12-31') => ({
  id: String(pointsValue),
  endDate,
  pointConversion: { pointsValue, monetaryValue },
});
const stages = getVoucherStages([
  createVoucher(1000, 10),
  createVoucher(500, 5),
  createVoucher(700, 7, '2027-06-01'),
  { id: 'priceless', endDate: '2099-12-31' },
  { id: 'worthless', endDate: '2099-12-31', pointConversion: { pointsValue: 800 } as never },
  // This voucher is permanent, although its end is already in the year 2100 in most time zones.
  createVoucher(2500, 25, '2099-12-31T23:59:59-11:00'),
]);

test('only permanent vouchers are stages of the progress bar, and the cheapest comes first', () =>
  expect(stages.map(({ pointsValue }) => pointsValue)).toEqual([500, 1000, 2500]));

test.each([
  [0, [0, 0, 0, 0], [true, false, false, false], { coins: 500, value: 5 }],
  [500, [100, 0, 0, 0], [true, true, false, false], { coins: 500, value: 10 }],
  [750, [100, 50, 0, 0], [true, true, false, false], { coins: 250, value: 10 }],
  [2500, [100, 100, 100, 0], [true, true, true, true], { coins: -2500, value: 0 }],
  [9000, [100, 100, 100, 17], [true, true, true, true], { coins: -9000, value: 0 }],
])('with %i coins, the progress bar and the next voucher are correct', (coins, percents, reached, next) => {
  const steps = getProgressSteps(stages, coins);
  expect(steps.map(({ percent }) => percent)).toEqual(percents);
  expect(steps.map(({ isReached }) => isReached)).toEqual(reached);
  expect(getNextVoucher(stages, coins)).toEqual(next);
});

test('members earn ten coins for every 25 Czech crowns, and not for every crown', () =>
  expect(getAmountForTenCoins({ isocode: 'CZK', name: 'Czech Koruna' })).toBe('25 czech koruna'));

const createTransaction = (date: string, points = 10) => ({ date, points, benefit: { id: 'B', pointsFixed: points } });

test('transactions are grouped by day, and those without a date come last', () => {
  const list = [
    createTransaction('nonsense'),
    createTransaction('2027-03-05T10:00:00', 1),
    createTransaction('2027-04-01'),
    createTransaction('2027-03-05T09:00:00', 2),
  ];
  expect(sortAndGroupByDay(list).map(([day, { length }]) => [day, length])).toEqual([
    ['05.03.27', 2],
    ['01.04.27', 1],
    ['', 1],
  ]);
  expect(sortAndGroupByDay(list)[0]?.[1].map(({ points }) => points)).toEqual([2, 1]);
});

test('transactions of the older loyalty programme keep the sequence in which the back end sends them', () => {
  const on = (TransactionDate: string) => ({
    TransactionDate,
    PointsGross: 1,
    ActionLabelTranslated: '',
    ExpirationDate: null,
  });
  const list = [on('2027-03-05T10:00:00'), on('2027-03-01T10:00:00'), on('2027-03-05T11:00:00')];
  expect(groupByDay(list).map(([day, { length }]) => [day, length])).toEqual([
    ['05.03.27', 2],
    ['01.03.27', 1],
  ]);
});

test.each([
  [null, false],
  ['2027-03-05T00:00:00', false],
  ['2027-03-04T23:59:59', true],
])('coins with the expiry date %s expire only after that day', (ExpirationDate, expired) =>
  expect(isExpired({ ExpirationDate })).toBe(expired),
);

test('a transaction has its title in the member’s language', () => {
  const transaction = {
    ...createTransaction('2027-03-05'),
    benefit: { id: 'B', pointsFixed: 1, description: { de_DE: 'Einkauf' } },
  };
  expect([getTransactionTitle(transaction, 'de_DE'), getTransactionTitle(transaction, 'en')]).toEqual([
    'Einkauf',
    'Refund Points',
  ]);
  expect([formatPoints(5), formatPoints(0), formatPoints(-5)]).toEqual(['+5', '0', '-5']);
});
