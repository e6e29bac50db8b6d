import { isRecord } from '@/core/isRecord';
import type { PointsTransaction } from '@/records/europe';
import type { Raffle, RaffleQuestion } from '@/records/loyalty';

/** A benefit that may be a raffle. */
export type RaffleBenefit = {
  bannerContent?: { benefit_name?: string; shared_content?: { raffle_content?: Raffle[] } };
  benefitDetails?: { benefitId?: string };
};

/** The reply contains the result of the entry under the name of the raffle. */
export const isEntrySuccessful = (reply: unknown, name: string): boolean =>
  typeof reply === 'object' &&
  reply !== null &&
  Object.values(reply).some((entry: unknown) => {
    const [first] = isRecord(entry) ? Object.entries(entry) : [];
    return first?.[0] === name && (first[1] === 'SUCCESS' || first[1] === 'NOT_ASSIGNED');
  });

/**
 * The price in coins, taken from the member's last transaction for this benefit. It is 0 if there is no such
 * transaction.
 */
export const getRafflePrice = (transactions: readonly PointsTransaction[], benefitId?: string): number =>
  transactions.findLast(({ benefit }) => benefit && benefit.id === benefitId)?.benefit.pointsFixed ?? 0;

export const isAnswerCorrect = ({ answer_text = [], correct_answer = '' }: RaffleQuestion, answer?: string): boolean =>
  answer !== undefined && answer_text.indexOf(answer) === Number.parseInt(correct_answer, 10) - 1;
