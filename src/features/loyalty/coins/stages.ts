import sortBy from 'lodash/sortBy';
import type { Benefit } from '@/records/europe';

export type Stage = NonNullable<Benefit['pointConversion']>;

/** The year as it is written: the last minutes of 2099 are in 2100 on phones east of Greenwich. */
const isForGood = ({ endDate }: Benefit) => /^2099/.test(endDate);

/** Vouchers that can be had for good, from the cheapest on. Offers for a while are no steps on the way. */
export const stagesOf = (vouchers: Benefit[]): Stage[] =>
  sortBy(
    vouchers
      .filter(isForGood)
      .flatMap(({ pointConversion }) => (pointConversion?.monetaryValue ? pointConversion : [])),
    'pointsValue',
  );

/** How many coins are missing for the next voucher, and what that is worth. Below zero after the last one. */
export function nextVoucher(stages: Stage[], coins: number) {
  const next = stages.find(({ pointsValue }) => pointsValue > coins);
  return { coins: (next?.pointsValue ?? 0) - coins, value: next?.monetaryValue ?? 0 };
}

/** Members beyond the last stage see that it goes on. */
const beyond = 17;
/** Until the stages are known. */
const firstStage = 500;

/** The way from nothing to the last stage: what each step is called, and how much of the way to the next is done. */
export function stepsOf(stages: Stage[], coins: number) {
  const filled = (from: number, to: number) => Math.min(Math.max((100 * (coins - from)) / (to - from), 0), 100);
  const start = {
    value: 0,
    price: undefined,
    isReached: true,
    percent: filled(0, stages[0]?.pointsValue ?? firstStage),
  };
  const steps = stages.map(({ monetaryValue, pointsValue }, at) => {
    const next = stages[at + 1];
    const percent = next ? filled(pointsValue, next.pointsValue) : coins > pointsValue ? beyond : 0;
    return { value: monetaryValue, price: pointsValue, isReached: coins >= pointsValue, percent };
  });
  return [start, ...steps];
}
