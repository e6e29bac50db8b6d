import sortBy from 'lodash/sortBy';
import type { Benefit } from '@/records/europe';

export type VoucherStage = NonNullable<Benefit['pointConversion']>;

/**
 * Permanent vouchers end in 2099. This checks the text of the date, because the last minutes of 2099 are already in the
 * year 2100 on phones east of Greenwich.
 */
const isPermanent = ({ endDate }: Benefit) => /^2099/.test(endDate);

/**
 * Returns the stages of the progress bar: the permanent vouchers, the cheapest first. Temporary offers are left out.
 */
export const getVoucherStages = (vouchers: Benefit[]): VoucherStage[] =>
  sortBy(
    vouchers
      .filter(isPermanent)
      .flatMap(({ pointConversion }) => (pointConversion?.monetaryValue ? pointConversion : [])),
    'pointsValue',
  );

/**
 * Returns how many coins are missing for the next voucher, and the value of that voucher. If the member has enough
 * coins for every voucher, `coins` is negative.
 */
export function getNextVoucher(stages: VoucherStage[], coins: number) {
  const next = stages.find(({ pointsValue }) => pointsValue > coins);
  return { coins: (next?.pointsValue ?? 0) - coins, value: next?.monetaryValue ?? 0 };
}

/**
 * How far the bar continues after the last stage, in percent. This shows that the member has more coins than the last
 * voucher costs.
 */
const percentAfterLastStage = 17;
/** The coins that the first voucher costs. Used until the vouchers are loaded. */
const defaultFirstVoucherCoins = 500;

/**
 * Returns the steps of the progress bar, from 0 coins to the last stage. `percent` is the progress from a step to the
 * next one.
 */
export function getProgressSteps(stages: VoucherStage[], coins: number) {
  const filled = (from: number, to: number) => Math.min(Math.max((100 * (coins - from)) / (to - from), 0), 100);
  const start = {
    value: 0,
    price: undefined,
    isReached: true,
    percent: filled(0, stages[0]?.pointsValue ?? defaultFirstVoucherCoins),
  };
  const steps = stages.map(({ monetaryValue, pointsValue }, at) => {
    const next = stages[at + 1];
    const percent = next ? filled(pointsValue, next.pointsValue) : coins > pointsValue ? percentAfterLastStage : 0;
    return { value: monetaryValue, price: pointsValue, isReached: coins >= pointsValue, percent };
  });
  return [start, ...steps];
}
