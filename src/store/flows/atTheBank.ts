import isEqual from 'lodash/isEqual';
import { ignore } from '@/core/ignore';
import { isRecord } from '@/core/isRecord';
import { storedData } from '@/core/storage';
import type { PlacedOrder } from '@/records/order';
import { getState } from '../state';

type Visit = { guid: string; paymentMethod: string; paymentData?: string };

const isVisit = (data: unknown): data is Visit =>
  isRecord(data) && typeof data.guid === 'string' && typeof data.paymentMethod === 'string';

const stored = storedData('payment_at_the_bank', isVisit);

/** While the shopper pays on the page of a bank, the phone may end the app. What is noted here outlives that. */
export async function visitBank<Answer>(payment: Omit<Visit, 'guid'>, visit: () => Promise<Answer>): Promise<Answer> {
  const { guid = '' } = getState().cart.data;
  await stored.set({ guid, ...payment }).catch(ignore);
  try {
    return await visit();
  } finally {
    await stored.remove().catch(ignore);
  }
}

/** How a payment has ended: with an order, or in words. Nothing where the bag is simply as it was. */
export type Settled = { order: PlacedOrder } | { refusal: string } | undefined;

/** The bag may ask again while it waits. One after the other: what was settled for the first is no payment for the next. */
let last: Promise<unknown> = Promise.resolve();

/** For the next start: finds out about the payment that the last one has left at a bank. If that fails, it asks again. */
export function settleVisit(settle: (visit: Visit) => Promise<Settled>): Promise<Settled> {
  const settled = last.catch(ignore).then(async () => {
    const visit = await stored.get();
    if (!visit) return undefined;
    const outcome = await settle(visit);
    // The shopper may be at a bank again.
    if (isEqual(await stored.get(), visit)) await stored.remove().catch(ignore);
    return outcome;
  });
  last = settled;
  return settled;
}
